#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace net {

struct DownloadTask {
    std::string requestURL;
    std::string storagePath;
    std::string identifier;  ///< The caller's own.
};

struct DownloaderHints {
    int countOfMaxProcessingTasks = 6;  ///< More tasks wait their turn.
    int timeoutInSeconds = 45;          ///< To connect, and of silence after that.
    std::string tempFileNameSuffix = ".tmp";
    bool isAddressSecret = false;  ///< Then a failure leaves no line in the log.
};

/// Fetches files. Each is written beside its target and takes that one's place when it has come whole, with status 200
/// and 128 MiB at most; otherwise the old file stays. Missing folders are made.
///
/// It belongs to the main thread. Handlers run there, never inside a call; a task ends with one success or one error.
class Downloader {
public:
    /// The first number that `onTaskError` hears. The second is libcurl's code, or the status that was refused.
    enum Error { TransferFailed = -1, StatusRefused = -2, FileFailed = -3 };

    explicit Downloader(DownloaderHints hints = {});
    /// Drops its tasks and calls nobody any more. A handler may destroy it.
    ~Downloader();
    Downloader(const Downloader&) = delete;

    /// The bytes since the last report, all so far, and all that are expected: 0 when the server doesn't tell.
    std::function<void(const DownloadTask&, int64_t received, int64_t totalReceived, int64_t totalExpected)>
        onTaskProgress;
    std::function<void(const DownloadTask&)> onFileTaskSuccess;
    std::function<void(const DownloadTask&, int error, int internalError, const std::string& message)> onTaskError;

    void createDownloadFileTask(std::string url, std::string storagePath, std::string identifier = "");

private:
    class Download;
    void startWaiting();

    DownloaderHints _hints;
    std::deque<std::shared_ptr<Download>> _waiting;
    std::vector<std::shared_ptr<Download>> _running;
};

}  // namespace net
