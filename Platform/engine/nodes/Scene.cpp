/*
 * Builds a scene whose size is read from the director once, in the constructor.
 */
#include "engine/nodes/Scene.h"

#include "engine/stage/Director.h"

namespace engine {

Scene* Scene::create() {
    return engine::create<Scene>();
}

Scene::Scene() {
    _contentSize = Director::get().getWinSize();
    _anchorPoint = {0.5f, 0.5f};
    _ignoreAnchor = true;
}

}  // namespace engine
