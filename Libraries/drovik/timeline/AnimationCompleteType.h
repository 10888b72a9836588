#pragma once

#include <functional>

namespace engine {
class Node;
}

namespace drovik {

/// How a run of a timeline ended.
enum AnimationCompleteType : int {
    CompletedPlayNext = 0,  ///< At its end; the chained timeline starts now.
    Completed = 1,          ///< At its end, with nothing chained.
    Stopped = 2,            ///< Before its end, also by another timeline.
};

/// Gets the scene's root node. May be empty.
using AnimationCallback = std::function<void(engine::Node* root, AnimationCompleteType how)>;

}  // namespace drovik
