/*
 * Sends a JSON body by POST on a pool thread and hands the outcome to the callback on that same
 * thread. The worker and a timer on the engine's scheduler share one SocketWatch: the timer shuts
 * it when the exchange drags on, and the worker has the timer taken off once the post has
 * returned.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AsyncPost.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/tools/BlockingHttp.h"
#include "hollix_sdk/HolliXClass/tools/ThreadPool.h"

namespace ad {

namespace {

constexpr int Priority = 1;
constexpr hollix::Timeouts Timeouts{.connect = 30, .read = 10, .write = 10};
constexpr float SecondsInAll = 60;
constexpr size_t LargestAnswer = 8 << 20;

httplib::Result post(const std::string& host, const std::string& path, std::string body,
                     closing::SocketWatch& socket) try {
    if (host.empty()) return {nullptr, httplib::Error::Connection};
    httplib::Request request;
    request.method = "POST";
    request.path = path;
    request.headers = {{"Accept-Encoding", "deflate, gzip"}, {"Content-Type", "application/json"}};
    request.body = std::move(body);

    std::string answer;
    const auto receive = [&](std::string_view piece) { return answer.append(piece).size() <= LargestAnswer; };
    httplib::Result result = hollix::sendBlocking(host, std::move(request), Timeouts, socket, receive);
    // The body was gathered piece by piece in `answer`, so it has to be put where the callback
    // looks for it.
    if (result) result->body = std::move(answer);
    return result;
} catch (const std::exception&) {
    // An exception becomes a failed result, so the callback still hears of it.
    return {nullptr, httplib::Error::Connection};
}

}  // namespace

void asyncPost(const std::string& host, const std::string& path, const std::string& body,
               std::function<void(const httplib::Result&)> callback) {
    // A server that sends a byte now and then would never meet a time-out.
    const auto socket = std::make_shared<closing::SocketWatch>();
    // The time runs from here, so waiting for a free worker counts too.
    engine::Scheduler::get().scheduleOnce([socket](float) { socket->shut(); }, socket.get(), "give up", SecondsInAll);

    HollixSDK::ThreadPool::shared().submit(Priority, [=, body = body, callback = std::move(callback)]() mutable {
        const httplib::Result result = post(host, path, std::move(body), *socket);
        socket->watch(-1);
        // The captured pointer keeps the watch alive until then, so its address still names this
        // timer and no other.
        engine::Scheduler::get().runOnMainThread([socket] { engine::Scheduler::get().unscheduleAll(socket.get()); });
        if (callback) callback(result);
    });
}

}  // namespace ad
