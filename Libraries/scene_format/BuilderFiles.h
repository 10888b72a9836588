#pragma once

#include <string_view>

#include "scene_format/PropertyType.h"

/// What a scene-builder file (".ccbi") may hold. Its reader leaves out the rest, and the scene compiler refuses it.
namespace scene_format {

inline constexpr const char* BuilderClasses[] = {
    "CCNode",          "CCLayer",         "CCLayerColor",         "CCLayerGradient",
    "CCSprite",        "CCScale9Sprite",  "CCLabelTTF",           "CCLabelBMFont",
    "CCControlButton", "EXControlButton", "CCParticleSystemQuad", "WDFrameActionSprite",
};

/// All but sub-scenes, materials and bank events.
constexpr bool isBuilderProperty(std::string_view name, int type) {
    using namespace drovik::VORNNodeProperty;
    return type != VornFile && type != TableviewVornFile && type != MaterialFile && type != MaterialBall &&
           type != Wise && name != "useMaterial";
}

}  // namespace scene_format
