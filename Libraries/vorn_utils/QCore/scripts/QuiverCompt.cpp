/*
 * Binds the scripts of a scene to a component on the scene's root, so that the root can be used as
 * a plain node. The manager is held by the component.
 */
#include "vorn_utils/QCore/scripts/QuiverCompt.h"

#include "vorn_utils/QCore/scripts/ScriptedScene.h"
#include "vorn_utils/QCore/time/AddCallBack.h"

namespace vornutils {

bool QuiverCompt::init() {
    setName("QuiverCompt");
    return Component::init();
}

QuiverCompt* QuiverCompt::LoadQuiverComptFile(const std::string& file, drovik::NodeLoaderLibrary* library,
                                              drovik::NotifyDevelopmentDelegate* receiver, engine::Ref* owner) {
    QuiverCompt* component = create();
    component->attachTo(readScriptedScene(library, file, owner), receiver);
    return component;
}

void QuiverCompt::attachTo(const ScriptedScene& scene, drovik::NotifyDevelopmentDelegate* receiver) {
    if (scene.root) scene.root->addComponent(this);
    setQuiverVornManger(scene.manager.get());
    // With a receiver of its own the scene bypasses this component, and a callback given to
    // `registerOnNotify` hears nothing from it.
    scene.setReceiver(receiver ? receiver : this);
}

void QuiverCompt::DelayRemoveOwer(float delay) {
    QU_addCallBack(removalOfOwner(), delay);
}

std::function<void()> QuiverCompt::removalOfOwner() {
    // Holds the component weakly, since it may be gone before the delay is over.
    return [self = engine::WeakPtr<QuiverCompt>(this)] {
        if (self && self->getOwner()) self->getOwner()->removeFromParent();
    };
}

}  // namespace vornutils
