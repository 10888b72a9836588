#pragma once

#include "engine/nodes/Component.h"
#include "vorn_utils/QCore/scripts/ScriptHost.h"

namespace drovik {
class NodeLoaderLibrary;
}

namespace vornutils {

struct ScriptedScene;

/// Talks to the scripts of a scene whose root is used as a plain node:
///
///     auto* face = QuiverCompt::LoadQuiverComptFile("event/face");
///     addChild(face->getOwner());
///     face->runBehaviacWhitFunName("smile");
class QuiverCompt : public engine::Component, public ScriptHost {
public:
    static QuiverCompt* create() { return engine::create<QuiverCompt>(); }
    bool init() override;

    /// The component on the scene's root, which the caller adds to its nodes. Never null: without a scene it has no
    /// owner. All notifications go to `receiver`, or to the component when that is null.
    static QuiverCompt* LoadQuiverComptFile(const std::string& file,
                                            drovik::NotifyDevelopmentDelegate* receiver = nullptr) {
        return LoadQuiverComptFile(file, nullptr, receiver, nullptr);
    }
    static QuiverCompt* LoadQuiverComptFile(const std::string& file, drovik::NodeLoaderLibrary* library,
                                            drovik::NotifyDevelopmentDelegate* receiver, engine::Ref* owner);

    /// Takes the scene's root off its parent after so many seconds.
    virtual void DelayRemoveOwer(float delay);

protected:
    void attachTo(const ScriptedScene& scene, drovik::NotifyDevelopmentDelegate* receiver);
    /// Removes the owner if both are still there.
    std::function<void()> removalOfOwner();
};

}  // namespace vornutils
