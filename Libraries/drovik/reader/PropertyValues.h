#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "drovik/reader/VORNSelectorResolver.h"
#include "engine/values/Color.h"
#include "engine/values/Geometry.h"
#include "scene_format/AudioParam.h"

/// What properties of scene files become on their way to a node.
namespace drovik {

/// A menu item's handler, already bound; empty when nobody knows its name.
struct BlockData {
    VORNSelectorResolver::MenuItemHandler handler;
};

struct BlockControlData {
    VORNSelectorResolver::ControlHandler handler;
    engine::WeakPtr<engine::Ref> target;
    int controlEvents = 0;  ///< Mask of the events that call it.
};

/// A callback whose name is still to be resolved. The target is the scene's owner or root; none means no callback.
struct CallbacksData {
    std::string name;
    engine::WeakPtr<engine::Ref> target;
};

/// A picture of a widget: the name of a frame in a loaded sheet, or of a file.
struct FramePath {
    std::string path;
    bool isFrame = false;
};

struct MaterialBall {
    std::string path;
    std::map<std::string, float> params;
};

/// An event of a sound bank.
struct WiseEventData {
    std::string bnkFile, eventName;
    std::vector<vornprotocol::AudioParam> params;
    bool isForce = false;
};

struct VideoConfigData {
    std::string fileName;
    bool keepAspectRatio = false, loop = false;
};

/// A pose of a skeleton.
struct SkelFrameData {
    std::string animation;
    float progress = 0;
    bool loop = false;
};

using FloatPair = std::array<float, 2>;
using FlipXY = std::array<bool, 2>;
using ColorWithVariance = std::array<engine::Color4F, 2>;

}  // namespace drovik
