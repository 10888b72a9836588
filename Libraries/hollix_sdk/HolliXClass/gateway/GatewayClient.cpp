/*
 * Turns an action into a request by way of the subclass's table, and brings its answer back to one
 * callback. A request goes through `send`, then `takeAnswer` or `fail`; `fail` leads back to
 * `send` through the scheduler while tries remain. Downloads take a separate path, where the
 * address serves as the task's identifier and as the key to its callback.
 */
#include "hollix_sdk/HolliXClass/gateway/GatewayClient.h"

#include <algorithm>

#include "base/Texts.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "net/HttpClient.h"

namespace hollix {

// The handlers capture `this`, so the client must stay where it is and outlive its downloads. A
// silent client sets no progress handler, and its callbacks hear just the outcome.
GatewayClient::GatewayClient(std::span<const GatewayAction> actions, Progress progress) : _actions(actions) {
    _downloader.onFileTaskSuccess = [this](const auto& task) { endDownload(task.identifier, DownloadSuccess); };
    _downloader.onTaskError = [this](const auto& task, auto&&...) { endDownload(task.identifier, DownloadFail); };
    if (progress == Progress::Silent) return;
    _downloader.onTaskProgress = [this](const auto& task, int64_t, int64_t received, int64_t expected) {
        tellProgress(task.identifier, received, expected);
    };
}

// ---- The table

const GatewayAction* GatewayClient::find(NET_ACT act) const {
    const auto action = std::ranges::find(_actions, act, &GatewayAction::act);
    return action == _actions.end() ? nullptr : &*action;
}

std::string GatewayClient::getUrl(NET_ACT act) const {
    const GatewayAction* action = find(act);
    const std::string host = action ? HollixAppConfig::getInstance()->getHostAddress(action->host) : "";
    return host.empty() ? "" : host + action->path;
}

bool GatewayClient::checkResponeDataStatus(NET_ACT act, const std::string& answer) const {
    const GatewayAction* action = find(act);
    // An action that isn't in the table passes, as does one without a check of its own.
    return !action || !action->accepts || action->accepts(answer);
}

// ---- Requests

void GatewayClient::sendHttp(NET_ACT act, const std::string& data, const Callback& callback, int retries,
                             int delaySec) {
    send({false, act, data, callback, retries, delaySec});
}

void GatewayClient::post(NET_ACT act, const std::string& data, const Callback& callback, int retries, int delaySec) {
    send({true, act, data, callback, retries, delaySec});
}

void GatewayClient::sendHttpDyTime(NET_ACT act, const std::string& data, const Callback& callback, int retries,
                                   int delaySec) {
    sendLater({false, act, data, callback, retries, delaySec});
}

void GatewayClient::postDelayTime(NET_ACT act, const std::string& data, const Callback& callback, int retries,
                                  int delaySec) {
    sendLater({true, act, data, callback, retries, delaySec});
}

void GatewayClient::send(Call call) {
    net::HttpRequest request;
    request.url = getUrl(call.act);
    if (call.isPost) {
        request.method = net::HttpRequest::Method::Post;
        // `c_str` is what ends the body at the first zero byte.
        request.body = call.data.c_str();
    } else if (!request.url.empty()) {
        // By itself the payload must never become an address.
        request.url += call.data;
    }
    request.callback = [this, call = std::move(call)](const net::HttpResponse& response) {
        // Any status but 200 counts as a failure, even another success such as 204.
        if (response.succeeded && response.status == 200)
            takeAnswer(call, response.body);
        else
            fail(call);
    };
    net::HttpClient::send(std::move(request));
}

void GatewayClient::sendLater(Call call) {
    // The counter gives each wait its own key: a third wait, for action 12, is "12_3". Two waiting
    // calls for the same action therefore don't share one.
    const std::string key = std::to_string(call.act) + "_" + std::to_string(++_delays);
    const auto delay = float(call.delaySec);
    engine::Scheduler::get().scheduleOnce([this, call = std::move(call)](float) { send(call); }, this, key, delay);
}

void GatewayClient::takeAnswer(Call call, const std::string& body) {
    const GatewayAction* action = find(call.act);
    // Unpacking comes before the check, so `accepts` judges the same text that the callback will
    // get. A refused answer goes to `fail` and uses up a try like a lost connection.
    const std::string answer = action && action->unpack ? action->unpack(body) : body;
    if (!checkResponeDataStatus(call.act, answer)) return fail(std::move(call));
    if (call.callback) call.callback(answer);
}

void GatewayClient::fail(Call call) {
    // With `retries` 1, the first failure finds 1, leaves 0 and sends again; the second finds 0
    // and reports `NetworkFail`. The lowered number travels on in the call.
    if (call.retries-- > 0) return sendLater(std::move(call));
    if (call.callback) call.callback(NetworkFail);
}

// ---- Downloads

bool GatewayClient::downloadFile(const std::string& url, const std::string& storagePath, const Callback& callback,
                                 const std::string&) {
    // `emplace` leaves an existing entry alone, so the callback that came first keeps its
    // download.
    if (!_downloadCallbacks.emplace(url, callback).second) return false;
    _downloader.createDownloadFileTask(url, storagePath, url);
    return true;
}

void GatewayClient::tellProgress(const std::string& url, int64_t received, int64_t expected) {
    const auto download = _downloadCallbacks.find(url);
    if (download == _downloadCallbacks.end() || !download->second) return;
    // 850 of 2,000 bytes give "42.50" after the prefix. An unknown size gives "0.00" and avoids a
    // division by zero.
    const float percent = expected > 0 ? float(received * 100) / float(expected) : 0;
    download->second(base::format("%s%.2f", DownloadProgress, percent));
}

void GatewayClient::endDownload(const std::string& url, const char* outcome) {
    // The entry is taken out before the callback runs, so the callback may begin the same download
    // again.
    const auto download = _downloadCallbacks.extract(url);
    if (download && download.mapped()) download.mapped()(outcome);
}

}  // namespace hollix
