#include "Support/Sockets.h"

#include <atomic>

#include <sys/socket.h>
#include <sys/syscall.h>
#include <unistd.h>

namespace {

std::atomic<int> sockets = 0;

}  // namespace

int tests::countSockets() {
    return sockets;
}

/// Takes the place of the C library's in every program that counts, and for all its libraries.
extern "C" [[gnu::visibility("default")]] int socket(int domain, int type, int protocol) noexcept {
    if (domain == AF_INET || domain == AF_INET6) ++sockets;
    return int(syscall(SYS_socket, domain, type, protocol));
}
