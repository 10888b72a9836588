#pragma once

#include "engine/nodes/Layer.h"

namespace drovik {

/// While this and everything above it are visible, nothing behind it feels a finger, anywhere on the screen.
class CCBlockTouchLayer : public engine::Layer {
public:
    static CCBlockTouchLayer* create() { return engine::create<CCBlockTouchLayer>(); }
    bool init() override;
};

}  // namespace drovik
