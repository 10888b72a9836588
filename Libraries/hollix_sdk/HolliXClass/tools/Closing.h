#pragma once

/// The end of the application, as the SDK's workers feel it: pauses and transfers break off.
namespace closing {

/// From any thread, and for good.
void begin();
bool hasBegun();

/// So many seconds of the program's clock. False when the closing cut it short.
bool pause(double seconds);

/// While it lives, the closing shuts the socket that it was last given.
class SocketWatch {
public:
    SocketWatch() = default;
    ~SocketWatch() { watch(-1); }
    SocketWatch(const SocketWatch&) = delete;

    void watch(int socket);
    /// From any thread: does for this one what the closing does for all, also to sockets that come later.
    void shut();

private:
    int _socket = -1;  ///< A duplicate, so that its number can't go to another file meanwhile.
    bool _isShut = false;
};

}  // namespace closing
