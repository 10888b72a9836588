#pragma once

#include <functional>
#include <map>
#include <span>
#include <string>

#include "hollix_sdk/HolliXClass/gateway/NetAct.h"
#include "net/Downloader.h"

namespace hollix {

/// Where an action goes, and what counts as its answer.
struct GatewayAction {
    NET_ACT act;
    const char* host;                                          ///< Its key among the hosts of "app.txt".
    const char* path;                                          ///< With as much of the query as never changes.
    bool (*accepts)(const std::string& answer) = nullptr;      ///< Without it, any answer will do.
    std::string (*unpack)(const std::string& body) = nullptr;  ///< Without it, the body is the answer.
};

/// Sends to the maker's gateways and tries again when that fails; a subclass brings the table of its actions. It
/// belongs to the main thread, and lives as long as the program.
class GatewayClient {
public:
    /// May be empty. It never runs inside the call that is given it.
    using Callback = std::function<void(const std::string&)>;

    // What callbacks hear besides answers.
    static constexpr char NetworkFail[] = "NETWORK_FAIL";
    static constexpr char DownloadProgress[] = "DOWNLOAD_PROGRESS";  ///< The percentage follows, as "42.50".
    static constexpr char DownloadSuccess[] = "DOWNLOAD_SCUESS";
    static constexpr char DownloadFail[] = "DOWNLOAD_FAIL";

    /// A GET, with `data` appended to the address. The callback hears once: the answer, or `NetworkFail` when the first
    /// try and all `retries` have failed, `delaySec` apart. Without an address each try fails and nothing is sent.
    void sendHttp(NET_ACT act, const std::string& data, const Callback& callback, int retries = 1, int delaySec = 5);
    /// As `sendHttp`, but a POST with `data` as the body, up to its first zero byte.
    void post(NET_ACT act, const std::string& data, const Callback& callback, int retries, int delaySec);
    // GET and POST that wait `delaySec` before the first try, too.
    void sendHttpDyTime(NET_ACT act, const std::string& data, const Callback& callback, int retries, int delaySec);
    void postDelayTime(NET_ACT act, const std::string& data, const Callback& callback, int retries, int delaySec);

    /// "" for another client's action, and for one whose host isn't set.
    std::string getUrl(NET_ACT act) const;
    bool checkResponeDataStatus(NET_ACT act, const std::string& answer) const;

    /// The callback hears of the progress, and at last of success or failure. False while this address is being fetched
    /// already: then it hears nothing.
    bool downloadFile(const std::string& url, const std::string& storagePath, const Callback& callback,
                      const std::string& unused = "");

protected:
    enum class Progress { Reported, Silent };

    /// The table isn't copied.
    GatewayClient(std::span<const GatewayAction> actions, Progress progress);
    ~GatewayClient() = default;

private:
    struct Call {
        bool isPost;
        NET_ACT act;
        std::string data;
        Callback callback;
        int retries, delaySec;
    };

    const GatewayAction* find(NET_ACT act) const;
    void send(Call call);
    void sendLater(Call call);
    void takeAnswer(Call call, const std::string& body);
    void fail(Call call);
    void tellProgress(const std::string& url, int64_t received, int64_t expected);
    void endDownload(const std::string& url, const char* outcome);

    std::span<const GatewayAction> _actions;
    uint64_t _delays = 0;
    net::Downloader _downloader;
    std::map<std::string, Callback> _downloadCallbacks;  ///< By address, while it is fetched.
};

}  // namespace hollix
