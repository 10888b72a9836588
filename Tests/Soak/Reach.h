#pragma once

#include <string>
#include <vector>

#include "engine/values/Geometry.h"

/// A button as a finger finds it.
struct Pressable {
    std::string name;  ///< With the nearest name above it, as "week/claim".
    engine::Vec2 place;
    engine::Rect area;
};

/// What a finger can press now, front first. A card of the phone or a layer that blocks touches hides all behind it.
std::vector<Pressable> inReach();
