/*
 * Runs a limited number of downloads at once and queues the rest. Each `Download` writes its file
 * on the network's thread and posts its reports to the main thread, where the lists, `_owner` and
 * the handlers are used. The end of one download frees its place and starts the next before any
 * handler hears of it. Counters shared by both threads are atomic.
 */
#include "net/Downloader.h"

#include <atomic>

#include "base/SafeFile.h"
#include "engine/scheduler/Scheduler.h"
#include "net/Transfer.h"

namespace net {

class Downloader::Download : public Transfer, public std::enable_shared_from_this<Download> {
public:
    // Copies the hints, so that the network's thread needn't touch the downloader, which may be
    // gone by then.
    Download(Downloader* owner, DownloadTask task) : _owner(owner), _task(std::move(task)), _hints(owner->_hints) {}

    void disown() { _owner = nullptr; }

private:
    static constexpr uint64_t LargestFile = 128u << 20;
    static constexpr int Ok = 200;

    // ---- On the network's thread

    Plan plan() const override {
        return {.address = _task.requestURL,
                .connectSeconds = _hints.timeoutInSeconds,
                .silentSeconds = _hints.timeoutInSeconds,
                .largestAnswer = LargestFile,
                .isFailureLogged = !_hints.isAddressSecret};
    }

    bool receive(std::string_view bytes, int status, int64_t expected) override {
        // The body of a refused status is dropped, but the transfer goes on, so that it ends with
        // that status rather than a write error.
        if (status != Ok) return true;
        if (!file().write(bytes)) return false;
        _expected = expected;
        _received += int64_t(bytes.size());
        // At most one progress report waits at a time; blocks that come before it runs are counted
        // into it.
        if (!_isReportDue.exchange(true)) post([](Download& self) { self.reportProgress(); });
        return true;
    }

    void end(const Outcome& outcome) override {
        // With status 200 an empty answer still creates its file here. Otherwise a file counts as
        // failed only if it was begun and went bad, which tells a full disk from a broken
        // connection.
        const bool isWritten = outcome.status == Ok ? file().finish() : !_file || *_file;
        _file.reset();
        post([=](Download& self) { self.reportEnd(outcome, isWritten); });
    }

    void abandon() override { _file.reset(); }

    base::NewFile& file() {
        if (!_file) _file.emplace(_task.storagePath, _hints.tempFileNameSuffix);
        return *_file;
    }

    // The captured pointer keeps the download alive until the report has run. `_owner` is checked
    // then, not when posting, so reports already queued fall silent after `disown`.
    template <class Report>
    void post(Report report) {
        engine::Scheduler::get().runOnMainThread([self = shared_from_this(), report] {
            if (self->_owner) report(*self);
        });
    }

    // ---- On the main thread. A handler is called as a copy, and last: it may destroy the downloader.

    void reportProgress() {
        // Cleared before `_received` is read: bytes that arrive later queue a report of their own
        // and can't be missed.
        _isReportDue = false;
        // With 1000 bytes reported and 5000 received, `fresh` is 4000 and `_reported` becomes
        // 5000.
        const int64_t total = _received, fresh = total - std::exchange(_reported, total);
        const auto handler = _owner->onTaskProgress;
        if (handler && fresh > 0) handler(_task, fresh, total, _expected);
    }

    void reportEnd(const Outcome& outcome, bool isWritten) {
        std::erase(_owner->_running, shared_from_this());
        _owner->startWaiting();
        // Comes first, because a failed write also breaks off the transfer and would otherwise
        // pass for a network error.
        if (!isWritten) return reportError(FileFailed, 0, "the file could not be written");
        if (outcome.status == 0) return reportError(TransferFailed, outcome.code, outcome.describe());
        if (outcome.status != Ok) return reportError(StatusRefused, outcome.status, outcome.describe());
        if (const auto handler = _owner->onFileTaskSuccess) handler(_task);
    }

    void reportError(Error error, int internalError, const std::string& message) {
        if (const auto handler = _owner->onTaskError) handler(_task, error, internalError, message);
    }

    Downloader* _owner;
    const DownloadTask _task;
    const DownloaderHints _hints;
    std::optional<base::NewFile> _file;
    std::atomic<int64_t> _received = 0, _expected = 0;
    std::atomic<bool> _isReportDue = false;
    int64_t _reported = 0;
};

Downloader::Downloader(DownloaderHints hints) : _hints(std::move(hints)) {
    if (_hints.tempFileNameSuffix.empty()) _hints.tempFileNameSuffix = base::UnfinishedEnding;
    // With a limit of 0 or less no task would ever start.
    _hints.countOfMaxProcessingTasks = std::max(1, _hints.countOfMaxProcessingTasks);
}

Downloader::~Downloader() {
    // Only running downloads need this; waiting ones were never started and simply go with the
    // list.
    for (const std::shared_ptr<Download>& download : _running) {
        download->disown();
        Transfer::cancel(download);
    }
}

void Downloader::createDownloadFileTask(std::string url, std::string storagePath, std::string identifier) {
    _waiting.push_back(
        std::make_shared<Download>(this, DownloadTask{std::move(url), std::move(storagePath), std::move(identifier)}));
    startWaiting();
}

// First come, first served. It is called whenever a task is added or a place becomes free.
void Downloader::startWaiting() {
    while (!_waiting.empty() && std::ssize(_running) < _hints.countOfMaxProcessingTasks) {
        Transfer::start(_running.emplace_back(std::move(_waiting.front())));
        _waiting.pop_front();
    }
}

}  // namespace net
