/*
 * Keeps a listening socket on loopback whose waiting connections are not accepted. The first
 * socket listens, and the other three connect to it and stay open as long as the object lives.
 */
#pragma once

#include <string>
#include <vector>

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

/// A port on loopback whose queue is full, so that a connect to it hangs.
class DeafHost {
public:
    DeafHost() {
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        auto* name = reinterpret_cast<sockaddr*>(&address);
        socklen_t size = sizeof address;
        for (int& each : _sockets) each = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK, 0);
        if (bind(_sockets[0], name, size) != 0 || listen(_sockets[0], 0) != 0) return;
        // Port 0 let the system choose, so the real one is read back for the connects.
        getsockname(_sockets[0], name, &size);
        // Non-blocking, or the constructor itself would hang here.
        for (size_t i = 1; i < _sockets.size(); ++i) connect(_sockets[i], name, size);
        _port = ntohs(address.sin_port);
    }
    DeafHost(const DeafHost&) = delete;
    ~DeafHost() {
        for (const int each : _sockets) close(each);
    }

    std::string address() const { return "http://127.0.0.1:" + std::to_string(_port); }

private:
    std::vector<int> _sockets = std::vector<int>(4);
    int _port = 0;
};
