#pragma once

#include <cstdint>

namespace engine {
class Node;
class Touch;
}  // namespace engine

namespace ad {

class AdCommonUtils {
public:
    /// Since 1970, by the device's clock.
    static int64_t millisecondNow();
    static bool isTouchInNode(const engine::Touch* touch, const engine::Node* node);
};

}  // namespace ad
