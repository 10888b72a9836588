#pragma once

#include <string>

#include "engine/actions/Action.h"
#include "engine/values/Geometry.h"

namespace drovik {

/// A single timeline in a file of its own, which leads a node from one point to another.
class DrovikAnim : public engine::Ref {
public:
    /// Null when the file can't be read.
    static DrovikAnim* createFromAnimFile(const std::string& file) { return nullptr; }

    /// In the space of the node's parent.
    void setStartPoint(engine::Vec2 point) {}
    void setEndPoint(engine::Vec2 point) {}

    /// With `orient` the node turns to where it moves.
    engine::IntervalAction* getAction(bool orient) { return nullptr; }
};

}  // namespace drovik
