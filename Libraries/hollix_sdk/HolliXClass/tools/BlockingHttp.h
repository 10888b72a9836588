#pragma once

#include <httplib.h>

#include "hollix_sdk/HolliXClass/tools/Closing.h"

namespace hollix {

/// Seconds of silence that end a request.
struct Timeouts {
    int connect, read, write = 5;
};

/// Hears a body, unpacked and piece by piece, until it answers false.
using Receiver = std::function<bool(std::string_view)>;

/// One request on a connection of its own, for a worker. It verifies certificates, follows no redirect, and breaks off
/// when `socket` is shut. Throws when the host has an unknown scheme or an overlong port.
httplib::Result sendBlocking(const std::string& host, httplib::Request request, const Timeouts& timeouts,
                             closing::SocketWatch& socket, const Receiver& receive);

}  // namespace hollix
