#pragma once

namespace tests {

/// How many network sockets this program has opened, on all its threads.
int countSockets();

}  // namespace tests
