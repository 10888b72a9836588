#pragma once

#include "vorn_utils/QCore/scripts/SceneScripts.h"

namespace tidemere {

/// Adds a scene under the name of its file. Null without a parent, and for a scene that is missing or has lost a
/// script, which may be its only way out.
inline vornutils::QUQuiverLayer* addScene(const std::string& file, engine::Node* parent) {
    vornutils::QUQuiverLayer* layer = parent ? vornutils::loadSceneLayer(file) : nullptr;
    const drovik::QuiverVornManager* scripts = layer ? layer->getQuiverVornManager() : nullptr;
    if (!scripts || !scripts->hasAllScripts()) return nullptr;
    parent->addChild(layer, 0, file);
    return layer;
}

}  // namespace tidemere
