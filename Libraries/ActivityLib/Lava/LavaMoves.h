#pragma once

#include "ActivityLib/Base/Continuation.h"
#include "engine/nodes/Node.h"

namespace actlib {

/// A figure hops to a place in its parent: it squashes, tilts, and sinks below those who still wait.
void playerJump(engine::Node* figure, engine::Vec2 target, Continuation onLanded);
/// A figure tumbles there, in front of all others.
void playerFall(engine::Node* figure, engine::Vec2 target, Continuation onLanded);

}  // namespace actlib
