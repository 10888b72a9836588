#pragma once

#include <functional>
#include <string_view>

namespace engine {
class Node;
}

namespace actlib {

/// Of nothing, all is there.
inline float percentOf(int part, int whole) {
    return whole > 0 ? float(part * 100.0 / whole) : 100;
}

/// Shows the numbers from one to another within so many seconds, the last one for certain. It is a job of the node, and
/// takes the place of the one with this key.
void countUp(engine::Node* node, std::string_view key, int from, int to, float seconds, std::function<void(int)> show);

}  // namespace actlib
