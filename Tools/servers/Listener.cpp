#include "servers/Listener.h"

#include <cmath>
#include <future>

#include <httplib.h>

#include "base/Busy.h"
#include "base/Clock.h"

namespace servers {

namespace {

/// However many requests hang, the next one finds a thread.
class ThreadForEach : public httplib::TaskQueue {
    // Nothing, or with newer versions of the library whether there was room.
    using Taken = decltype(std::declval<httplib::TaskQueue>().enqueue({}));

    Taken enqueue(std::function<void()> work) override {
        _running.remove_if(
            [](auto& done) { return done.wait_for(std::chrono::seconds(0)) == std::future_status::ready; });
        _running.push_back(std::async(std::launch::async, std::move(work)));
        return Taken(true);
    }
    void shutdown() override { _running.clear(); }

    std::list<std::future<void>> _running;
};

Request toRequest(const httplib::Request& came) {
    Request request{.method = came.method, .path = came.path, .parameters = came.params, .body = came.body};
    request.time = base::clock::wallSeconds();
    if (const size_t mark = came.target.find('?'); mark != std::string::npos)
        request.query = came.target.substr(mark + 1);
    for (auto [name, value] :
         std::vector<std::pair<std::string, std::string>>(came.headers.begin(), came.headers.end())) {
        for (char& letter : name) letter = char(std::tolower(uint8_t(letter)));
        request.headers.emplace(name, value);
    }
    return request;
}

std::string nonsense(size_t size) {
    std::minstd_rand chance;
    std::string bytes(size, '\0');
    for (char& byte : bytes) byte = char(chance() >> 8);
    return bytes;
}

void sendPart(const Reply& reply, size_t count, httplib::Response& response) {
    response.set_content_provider(std::max<size_t>(1, reply.body.size()), reply.type,
                                  [body = reply.body, count](size_t from, size_t, httplib::DataSink& sink) {
                                      const std::string part = body.substr(std::min(from, body.size()), count);
                                      sink.write(part.data(), part.size());
                                      return false;
                                  });
}

void send(Reply reply, httplib::Response& response) {
    for (const auto& [name, value] : reply.headers) response.set_header(name, value);
    if (reply.breaksOffAfter) return sendPart(reply, *reply.breaksOffAfter, response);
    if (reply.status != 200) response.status = reply.status;  // a request for a range gets its own
    response.set_header("Content-Type", reply.type);
    response.body = std::move(reply.body);
}

void sendHalf(const Reply& reply, httplib::Response& response) {
    sendPart(reply, reply.body.size() / 2, response);
}

void sendWithoutEnd(httplib::Response& response) {
    response.set_chunked_content_provider("application/octet-stream",
                                          [block = nonsense(64 << 10)](size_t, httplib::DataSink& sink) {
                                              return sink.write(block.data(), block.size());
                                          });
}

}  // namespace

class Listener::Server : public httplib::Server {
public:
    Server(std::function<Fault(const Request&)> receive, std::function<Reply(const Request&)> answer)
        : _receive(std::move(receive)), _answer(std::move(answer)) {
        const auto handler = [this](const auto& came, auto& response) { handle(came, response); };
        Get(".*", handler);
        Post(".*", handler);
        new_task_queue = [] { return new ThreadForEach; };
        set_keep_alive_max_count(1);  // a connection that waits for more would hold up the end
        set_tcp_nodelay(true);
        set_socket_options([](socket_t) {});  // shares its port with nobody

        port = bind_to_any_port("127.0.0.1");
        ::listen(svr_sock_, SOMAXCONN);
        _listening = std::async(std::launch::async, [this] { listen_after_bind(); });
    }

    ~Server() override {
        {
            const std::lock_guard guard(_mutex);
            _isEnding = true;
        }
        _ended.notify_all();
        do stop();  // which does nothing until it has begun to listen
        while (_listening.wait_for(Glance) != std::future_status::ready);
    }

    int port = 0;

private:
    static constexpr std::chrono::milliseconds Glance{2};

    void handle(const httplib::Request& came, httplib::Response& response) {
        const Request request = toRequest(came);
        const double now = base::clock::monotonicSeconds();
        const Fault fault = _receive(request);
        switch (fault.kind) {
            case Fault::None: {
                Reply reply = _answer(request);
                // The library cuts every body to the range that it finds here.
                if (!reply.honoursRange) const_cast<httplib::Request&>(came).ranges.clear();
                return send(std::move(reply), response);
            }
            case Fault::Slow:
            case Fault::Hang:
                if (holdUntil(fault.kind == Fault::Slow ? now + fault.seconds : INFINITY))
                    return send(_answer(request), response);
                return send({.status = 503}, response);
            case Fault::Fail:
                return send({.status = fault.status}, response);
            case Fault::Nonsense:
                return send({nonsense(300)}, response);
            case Fault::Endless:
                return sendWithoutEnd(response);
            case Fault::CutOff:
                return sendHalf(_answer(request), response);
        }
    }

    /// False when the servers end before. A stepped clock wakes nobody, so this looks at it again and again.
    bool holdUntil(double time) {
        const base::Busy::HeldBack held(time);
        std::unique_lock guard(_mutex);
        if (std::isinf(time)) _ended.wait(guard, [this] { return _isEnding; });
        while (!_isEnding && base::clock::monotonicSeconds() < time) _ended.wait_for(guard, Glance);
        return !_isEnding;
    }

    const std::function<Fault(const Request&)> _receive;
    const std::function<Reply(const Request&)> _answer;
    std::mutex _mutex;
    std::condition_variable _ended;
    bool _isEnding = false;
    std::future<void> _listening;
};

Listener::Listener(std::function<Fault(const Request&)> receive, std::function<Reply(const Request&)> answer)
    : _server(std::make_unique<Server>(std::move(receive), std::move(answer))) {}

Listener::~Listener() = default;

int Listener::port() const {
    return _server->port;
}

}  // namespace servers
