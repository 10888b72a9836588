#pragma once

#include <algorithm>

#include "base/Ref.h"
#include "engine/stage/Director.h"

/// Seconds after its start by which a game without servers has made the objects of its ads. Count after them.
inline constexpr float UntilAdsAreRegistered = 11;

/// The counted objects that stay: the fewest of three frames, as a countdown's tick makes one that lives for a frame.
inline size_t lastingObjects() {
    size_t fewest = base::Ref::livingObjects();
    for (int frame = 1; frame < 3; ++frame) {
        engine::Director::get().playFrame();
        fewest = std::min(fewest, base::Ref::livingObjects());
    }
    return fewest;
}
