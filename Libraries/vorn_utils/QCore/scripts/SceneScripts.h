#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "vorn_utils/QCore/scripts/QUQuiverLayer.h"

namespace vornutils {

/// What the game tells a scene, by the names of the scene's variables.
using SceneVariables = std::initializer_list<std::pair<const char*, std::string>>;

/// A scene with its scripts, or null when there is no such scene.
QUQuiverLayer* loadSceneLayer(const std::string& file);

/// Runs a function of the scene's scripts, if the scene has it. Null managers are harmless here.
void runFunction(drovik::QuiverVornManager* scene, const std::string& function);
bool hasFunction(const drovik::QuiverVornManager* scene, const std::string& function);
void setVariables(drovik::QuiverVornManager* scene, SceneVariables variables);
/// Sets the variables and lets the scene redraw itself.
void refresh(drovik::QuiverVornManager* scene, SceneVariables variables = {});

}  // namespace vornutils
