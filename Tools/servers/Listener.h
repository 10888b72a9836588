#pragma once

#include <functional>
#include <memory>

#include "servers/Messages.h"

namespace servers {

/// Speaks HTTP on a free loopback port, each request on a thread of its own, and acts the faults out.
class Listener {
public:
    /// `receive` hears of each request first; `answer` is asked unless a fault has no use for the right answer.
    Listener(std::function<Fault(const Request&)> receive, std::function<Reply(const Request&)> answer);
    ~Listener();

    int port() const;

private:
    class Server;
    std::unique_ptr<Server> _server;
};

}  // namespace servers
