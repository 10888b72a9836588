/*
 * Loads scenes and passes variables and function calls to their managers, with checks for what a
 * scene lacks. Callers can therefore treat a missing manager or function as nothing to do.
 */
#include "vorn_utils/QCore/scripts/SceneScripts.h"

#include "drovik/script/QuiverVornManager.h"

namespace vornutils {

QUQuiverLayer* loadSceneLayer(const std::string& file) {
    auto* layer = QUQuiverLayer::createQuiverLayer(file, nullptr);
    // An unreadable scene still gives a layer, but one without children, so the child count is
    // what tells failure from success.
    return layer && layer->getChildrenCount() > 0 ? layer : nullptr;
}

bool hasFunction(const drovik::QuiverVornManager* scene, const std::string& function) {
    if (!scene) return false;
    const auto& trees = scene->getTreeTypeNameMap();
    const auto functions = trees.find("func");
    return functions != trees.end() && functions->second.contains(function);
}

void runFunction(drovik::QuiverVornManager* scene, const std::string& function) {
    if (hasFunction(scene, function)) scene->runBehaviacWhitFunName(function);
}

void setVariables(drovik::QuiverVornManager* scene, SceneVariables variables) {
    if (!scene) return;
    for (const auto& [name, value] : variables) scene->setCoderDataVar(name, value);
}

void refresh(drovik::QuiverVornManager* scene, SceneVariables variables) {
    // The variables go first, so that the function already finds the new values.
    setVariables(scene, variables);
    runFunction(scene, "更新");
}

}  // namespace vornutils
