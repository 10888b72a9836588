#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <utility>

#include "vorn_utils/QCore/QUQuiverLayer.h"

namespace Vellora {

/// What the game tells a scene, by the names of the scene's variables.
using SceneVariables = std::initializer_list<std::pair<const char*, std::string>>;

/// A scene with its scripts, or null when there is no such scene.
vornutils::QUQuiverLayer* loadSceneLayer(const std::string& file);

/// Runs a function of the scene's scripts, if the scene has it. Null managers are harmless here.
void runFunction(drovik::QuiverVornManager* scene, const std::string& function);
bool hasFunction(const drovik::QuiverVornManager* scene, const std::string& function);
void setVariables(drovik::QuiverVornManager* scene, SceneVariables variables);
/// Sets the variables and lets the scene redraw itself.
void refresh(drovik::QuiverVornManager* scene, SceneVariables variables = {});

/// For something that ends in one of several ways: the answer, and all its copies, call `done` once in all.
std::function<void()> once(std::function<void()> done);

}  // namespace Vellora
