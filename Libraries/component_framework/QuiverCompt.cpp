/*
 * Builds the script component of a scene file: the scene is read with a library of loaders, then
 * the component is attached to it and learns its root, and the root learns the scene's manager.
 */
#include "component_framework/QuiverCompt.h"

#include "component_framework/CallBackNode.h"
#include "drovik/loaders/NodeLoaderLibrary.h"
#include "vorn_utils/QCore/scripts/ScriptedScene.h"

namespace ririr {

QuiverCompt* LoadQuiverComptFile4(const std::string& file, drovik::NodeLoaderLibrary* library,
                                  drovik::NotifyDevelopmentDelegate* receiver, engine::Ref* owner) {
    if (!library) {
        library = drovik::NodeLoaderLibrary::newDefaultNodeLoaderLibrary();
        registerCoreLoaders(*library);
    }
    const auto scene = vornutils::readScriptedScene(library, file, owner);
    QuiverCompt* component = QuiverCompt::create();
    component->attachTo(scene, receiver);
    // At a root of another class, or without a root, the cast gives null, and the manager is not
    // handed on below.
    component->setCoreLayer(dynamic_cast<CoreLayer*>(scene.root.get()));
    component->setCoreNode(dynamic_cast<CoreNode*>(scene.root.get()));
    if (CoreLayer* layer = component->getCoreLayer()) layer->setQuiverVornManager(scene.manager.get());
    if (CoreNode* node = component->getCoreNode()) node->setQuiverVornManager(scene.manager.get());
    return component;
}

void QuiverCompt::DelayRemoveOwer(float delay) {
    // The file name only labels the callback for the log.
    const auto* timelines = drovik::VORNAnimationManager::fromNode(getOwner());
    addCallBack(removalOfOwner(), delay)->setDebugLog(timelines ? timelines->getVORNFileName() : "");
}

}  // namespace ririr
