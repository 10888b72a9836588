/*
 * Sends each request as a transfer of its own, gathers the answer in memory and hands it to the
 * callback on the main thread. The request travels inside the response, so the caller's tag and
 * data come back with it.
 */
#include "net/HttpClient.h"

#include "engine/scheduler/Scheduler.h"
#include "net/Transfer.h"

namespace net {

namespace {

constexpr size_t LargestAnswer = 8u << 20;

class Exchange : public Transfer {
public:
    explicit Exchange(HttpRequest request) : _response{std::move(request)} {}

private:
    Plan plan() const override {
        // The plan points to the body in here, so `_response` must stay put until `end` moves it
        // away.
        const HttpRequest& request = _response.request;
        return {.address = request.url,
                .headers = request.headers,
                .body = request.method == HttpRequest::Method::Post ? &request.body : nullptr,
                .connectSeconds = 30,
                .totalSeconds = 60,
                .largestAnswer = LargestAnswer};
    }

    // Ignores the status, so the text of a 404 reaches the callback too.
    bool receive(std::string_view bytes, int, int64_t) override {
        _response.body += bytes;
        return true;
    }

    void end(const Outcome& outcome) override {
        _response.status = outcome.status;
        _response.succeeded = outcome.status >= 200 && outcome.status < 300;
        if (!_response.succeeded) _response.error = outcome.describe();
        // Without a whole answer, the part that came is dropped.
        if (outcome.status == 0) _response.body = {};
        // The response leaves this thread for good: its callback may hold what only the main thread may let go of.
        engine::Scheduler::get().runOnMainThread([response = std::move(_response)] {
            if (response.request.callback) response.request.callback(response);
        });
    }

    HttpResponse _response;
};

}  // namespace

void HttpClient::send(HttpRequest request) {
    Transfer::start(std::make_shared<Exchange>(std::move(request)));
}

}  // namespace net
