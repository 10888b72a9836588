#include "hollix_sdk/HolliXClass/tools/Closing.h"

#include <condition_variable>
#include <mutex>
#include <set>

#include <fcntl.h>
#include <sys/socket.h>
#include <unistd.h>

#include "base/Busy.h"
#include "base/Clock.h"

namespace closing {

namespace {

struct State {
    std::mutex mutex;
    std::condition_variable begun;
    bool hasBegun = false;
    std::set<int> sockets;
};

/// Never ends: a worker that was left behind may still ask.
State& state() {
    static State* const state = new State;
    return *state;
}

}  // namespace

void begin() {
    const std::lock_guard guard(state().mutex);
    state().hasBegun = true;
    for (const int socket : state().sockets) shutdown(socket, SHUT_RDWR);
    state().begun.notify_all();
}

bool hasBegun() {
    const std::lock_guard guard(state().mutex);
    return state().hasBegun;
}

bool pause(double seconds) {
    const double end = base::clock::monotonicSeconds() + seconds;
    const base::Busy::HeldBack held(end);
    std::unique_lock guard(state().mutex);
    for (double left; !state().hasBegun && (left = end - base::clock::monotonicSeconds()) > 0;) {
        // A stepped clock wakes nobody.
        state().begun.wait_for(guard, std::chrono::duration<double>(base::clock::isStepped() ? 0.002 : left));
    }
    return !state().hasBegun;
}

void SocketWatch::watch(int socket) {
    const std::lock_guard guard(state().mutex);
    if (state().sockets.erase(_socket)) ::close(_socket);
    _socket = socket < 0 ? -1 : fcntl(socket, F_DUPFD_CLOEXEC, 0);
    if (_socket >= 0) state().sockets.insert(_socket);
    if (_socket >= 0 && _isShut) shutdown(_socket, SHUT_RDWR);
}

void SocketWatch::shut() {
    const std::lock_guard guard(state().mutex);
    _isShut = true;
    if (_socket >= 0) shutdown(_socket, SHUT_RDWR);
}

}  // namespace closing
