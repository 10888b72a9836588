// The time over UDP. Its queries count as requests for the path "time": one that fails gets a refusal, one that is slow
// or hangs no answer, and the other faults an answer that is too short.
//   time_ahead=600   seconds before the program's clock

#include <chrono>
#include <cmath>
#include <list>
#include <thread>

#include <arpa/inet.h>
#include <poll.h>
#include <unistd.h>

#include "base/Busy.h"
#include "base/Clock.h"
#include "servers/Servers.h"

namespace servers {

namespace {

class TimeServer {
public:
    explicit TimeServer(Servers& servers) : _servers(servers) {
        sockaddr_in own{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof own;
        auto* address = reinterpret_cast<sockaddr*>(&own);
        if (bind(_socket, address, size) != 0 || getsockname(_socket, address, &size) != 0) return;
        servers.setAppValue("hosts", "time", "127.0.0.1:" + std::to_string(ntohs(own.sin_port)));
        _thread = std::jthread([this](std::stop_token end) { serve(end); });
    }

    ~TimeServer() {
        _thread.request_stop();
        shutdown(_socket, SHUT_RDWR);  // wakes the thread
        _thread = {};
        close(_socket);
    }

private:
    using Packet = std::array<uint32_t, 12>;
    using RealClock = std::chrono::steady_clock;
    static constexpr int64_t From1900To1970 = 2'208'988'800;
    static constexpr size_t TransmitTime = 10;

    /// A query without an answer isn't due for as long as the game waits for one.
    struct Unanswered {
        base::Busy::HeldBack held{INFINITY};
        RealClock::time_point givenUp = RealClock::now() + std::chrono::seconds(5);
    };

    void serve(const std::stop_token& end) {
        while (!end.stop_requested()) {
            pollfd wanted{_socket, POLLIN};
            if (poll(&wanted, 1, 100) > 0) answerOne();
            _unanswered.remove_if([](const Unanswered& each) { return each.givenUp < RealClock::now(); });
        }
    }

    void answerOne() {
        Packet packet{};
        sockaddr asker{};
        socklen_t size = sizeof asker;
        if (recvfrom(_socket, &packet, sizeof packet, MSG_DONTWAIT, &asker, &size) != sizeof packet) return;

        const double now = base::clock::wallSeconds();
        const Fault::Kind fault = _servers.receive({.method = "UDP", .path = "time", .time = now}).kind;
        if (fault == Fault::Slow || fault == Fault::Hang) return void(_unanswered.emplace_back());

        constexpr uint32_t AnswerOfVersion3 = 0x1C000000, FromOwnClock = 0x00010000;
        packet = {htonl(AnswerOfVersion3)};
        if (fault != Fault::Fail) {
            packet[0] |= htonl(FromOwnClock);
            packet[TransmitTime] =
                htonl(uint32_t(int64_t(now + _servers.settings().number("time_ahead")) + From1900To1970));
        }
        const bool isWhole = fault == Fault::None || fault == Fault::Fail;
        sendto(_socket, &packet, isWhole ? sizeof packet : sizeof packet / 2, 0, &asker, size);
    }

    Servers& _servers;
    const int _socket = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    std::list<Unanswered> _unanswered;
    std::jthread _thread;
};

const Service service("time", [](Servers& servers) { servers.state<TimeServer>(); });

}  // namespace

}  // namespace servers
