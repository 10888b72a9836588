#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <unordered_map>

#include "drovik/reader/NodeLoaderListener.h"
#include "drovik/reader/VORNReader.h"
#include "vorn_utils/QCore/scenes/TellsExit.h"

namespace engine {
class Label;
class ParticleSystemQuad;
class Sprite;
}  // namespace engine
namespace PXS {
class RParticleSystem;
}
namespace drovik {
class KVTCCParticleSystemQuad;
}

namespace vornutils {

/// Tells one callback which timeline has come to its end.
class QCoreLayerDelegate : public engine::Ref, public drovik::VORNAnimationManagerDelegate {
public:
    using CompletedCallback = std::function<void(const std::string& timeline)>;

    virtual void registerCompletedAniCallBack(CompletedCallback callback) { _callback = std::move(callback); }
    void completedAnimationSequenceNamed(const std::string& name, int id, int tag) override;

private:
    CompletedCallback _callback;
};
using QCoreNodeDelegate = QCoreLayerDelegate;

/// The root of a scene file that hands out its named nodes and plays its timelines. `QCoreLayer` and `QCoreNode` are
/// the two kinds; screens derive from them, with a loader of their own, or open a file and use what they get.
///
/// A scene gives it the nodes that are bound to its root by name. One without timelines is harmless everywhere.
template <class Self, class Base>
class QCoreWrapper : public TellsExit<Self, Base>,
                     public drovik::VORNSelectorResolver,
                     public drovik::VORNMemberVariableAssigner,
                     public drovik::NodeLoaderListener {
public:
    using AnimationManagers = drovik::VORNReader::AnimationManagers;

    static Self* create() { return engine::create<Self>(); }

    // ---- Opening a scene. Null when there is no such file, or when its root is of another class.

    static Self* Layer(const std::string& path, bool batch = false);
    /// A batch scene with the sheets that are searched first, and those that are searched after a merge.
    static Self* LayerBatchReader(const std::string& path, const std::set<std::string>& sheets,
                                  const std::set<std::string>& merged);
    static Self* LayerBatchReader(const std::string& path, const std::set<std::string>& sheets) {
        return LayerBatchReader(path, sheets, sheets);
    }
    /// With the loaders of `registerNodeLoaderLibrary`, and an owner that answers the scene's callbacks.
    static Self* loadFromVORN(const std::string& path, engine::Ref* owner);

    /// A new library that knows the wrappers, too.
    static drovik::NodeLoaderLibrary* sharedLibrary();
    static void registerNodeLoaderLibrary(const std::pair<std::string, drovik::NodeLoader*>& loader);

    QCoreWrapper();
    ~QCoreWrapper() override;

    // ---- Named nodes. Null when there is none of this name and kind.

    engine::Node* getByName(const std::string& name) const;
    bool hasChileByName(const std::string& name) const { return getByName(name) != nullptr; }
    template <class Kind>
    Kind* getMember(const std::string& name) const {
        return dynamic_cast<Kind*>(getByName(name));
    }
    engine::Sprite* getSprite(const std::string& name) const;
    engine::Label* getLabel(const std::string& name) const;
    engine::ParticleSystemQuad* getParticle(const std::string& name) const;
    drovik::KVTCCParticleSystemQuad* getKVTCCParticle(const std::string& name) const;
    PXS::RParticleSystem* getRParticle(const std::string& name) const;
    Self* getCoreLayer(const std::string& name) const { return getMember<Self>(name); }

    /// Shows a frame, or a picture file, on a sprite. False when either is missing.
    bool setCBSpriteName(const std::string& member, const std::string& frame);
    /// What the scene file tells this node besides its usual properties; null when it doesn't.
    engine::Value getCustomeProperty(const std::string& name) const;

    // ---- Timelines

    virtual bool isValidAnim(const std::string& timeline) const;
    virtual float getAnimTime(const std::string& timeline) const;
    /// The callback comes once the timeline's time has passed, also for an unknown one. `key` names it for
    /// `unschedule`, and takes the place of one that still waits under this key.
    virtual void playAnim(const std::string& timeline, std::function<void(float)> callback = {}, std::string key = "");
    /// Takes the place of the completion callback.
    virtual void playAnimAndRemoveSelf(const std::string& timeline);
    /// Hears each timeline that comes to its end.
    virtual void registerCompletedAniCallBack(QCoreLayerDelegate::CompletedCallback callback);
    /// For timelines that start from now on; 1 is the usual speed.
    virtual void setAnimationSpeed(float speed);
    /// Also for what moves now. Ignores 0 and less.
    void updateAnimSpeed(float speed);
    /// What a timeline does to a member, for the caller to run, moved by `offset`. Null when it does nothing to it.
    engine::IntervalAction* getNodeAniByName(const std::string& timeline, const std::string& member,
                                             engine::Vec2 offset) const;

    /// Stretches a node that was made for a design of this size to the window's width, or to its height.
    static void SmartScaleHeightNode(engine::Node* node, const engine::Size& design);

    // ---- For whoever reads the scene

    /// Takes the player of this scene, and hands the others on to the wrappers inside.
    virtual void setAnimManager(const AnimationManagers& managers);
    /// What the exit callback is told.
    void setCcbiName(const std::string& file) { this->_exitName = file; }

    MenuItemHandler onResolveVORNCCMenuItemSelector(engine::Ref*, const std::string&) override { return {}; }
    ControlHandler onResolveVORNCCControlSelector(engine::Ref*, const std::string&) override { return {}; }
    CallFuncHandler onResolveVORNCCCallFuncSelector(engine::Ref* target, const std::string& name) override;
    /// The first node of a name stays.
    bool onAssignVORNMemberVariable(engine::Ref* target, const std::string& name, engine::Node* node) override;
    bool onAssignVORNCustomProperty(engine::Ref* target, const std::string& name, const engine::Value& value) override;
    void onNodeLoaded(engine::Node*, drovik::NodeLoader*) override {}

protected:
    /// What a subclass does when a timeline calls the scene's root, by the name of the call.
    std::map<std::string, std::function<void()>> _timelineCallbacks;

private:
    static Self* open(drovik::VORNReader& reader, const std::string& path, engine::Ref* owner = nullptr);
    static void onTimeLineCallback(engine::Node*) {}

    std::set<std::string> _heardCallbacks;
    engine::RefPtr<drovik::VORNAnimationManager> _animManager;
    std::unordered_map<std::string, engine::WeakPtr<engine::Node>> _members;
    std::map<std::string, engine::Value> _customProperties;
    engine::RefPtr<QCoreLayerDelegate> _delegate = engine::make<QCoreLayerDelegate>();
};

}  // namespace vornutils
