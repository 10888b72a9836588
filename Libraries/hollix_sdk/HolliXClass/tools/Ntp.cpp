#include "hollix_sdk/HolliXClass/tools/Ntp.h"

#include <cerrno>
#include <cstdio>
#include <cstring>

#include <arpa/inet.h>
#include <netdb.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"

namespace {

constexpr int WaitMilliseconds = 5000;
constexpr int FirstRefusedDescriptor = 1024;
constexpr uint32_t SecondsFrom1900To1970 = 2208988800;

/// Question and answer have the same form. Numbers are big-endian.
struct Packet {
    uint8_t kind = 0x1B;  ///< Version 3, from a client.
    uint8_t unused[39] = {};
    uint32_t transmitSeconds = 0, transmitFraction = 0;
};
static_assert(sizeof(Packet) == 48);

std::string serverName() {
    return HollixAppConfig::getInstance()->getHost("time");
}

/// Once it is connected, the socket hears nobody else.
bool connectTo(int socket, const std::string& server) {
    const size_t colon = server.rfind(':');
    const std::string name = server.substr(0, colon), port = colon == server.npos ? "123" : server.substr(colon + 1);
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;
    if (getaddrinfo(name.c_str(), port.c_str(), &wanted, &found) != 0) return false;
    const bool isConnected = connect(socket, found->ai_addr, found->ai_addrlen) == 0;
    freeaddrinfo(found);
    return isConnected;
}

bool waitForAnswer(int socket) {
    pollfd watched{socket, POLLIN, 0};
    const int ready = poll(&watched, 1, WaitMilliseconds);
    if (ready < 0) std::fprintf(stderr, "poll 调用失败: %s\n", std::strerror(errno));
    if (ready == 0) std::fputs("接收 NTP 响应超时\n", stderr);
    return ready > 0;
}

bool exchange(int socket, Packet& packet) {
    if (socket >= FirstRefusedDescriptor) {
        std::fprintf(stderr, "文件描述符超出 select 支持的范围: %d\n", socket);
        return false;
    }
    return connectTo(socket, serverName()) && send(socket, &packet, sizeof packet, 0) == sizeof packet &&
           waitForAnswer(socket) && recv(socket, &packet, sizeof packet, MSG_DONTWAIT) == sizeof packet;
}

}  // namespace

bool hasNtpServer() {
    return !serverName().empty();
}

bool queryNtpTime(int64_t& time) {
    if (!hasNtpServer()) return false;
    const int socket = ::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    if (socket < 0) {
        std::fprintf(stderr, "NTP socket 创建失败: %s\n", std::strerror(errno));
        return false;
    }
    Packet packet;
    const bool isAnswered = exchange(socket, packet);
    close(socket);
    // A server that refuses leaves the time empty.
    if (!isAnswered || (packet.transmitSeconds == 0 && packet.transmitFraction == 0)) return false;
    time = uint32_t(ntohl(packet.transmitSeconds) - SecondsFrom1900To1970);
    return true;
}
