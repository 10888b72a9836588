#pragma once

#include "component_framework/CoreLayer.h"
#include "vorn_utils/QCore/scripts/QuiverCompt.h"

namespace ririr {

using OnNotifyDevelpData = vornutils::QuiverNotifyData;

/// The scripts of a scene whose root may be a `CoreLayer` or a `CoreNode`.
class QuiverCompt : public vornutils::QuiverCompt {
public:
    static QuiverCompt* create() { return engine::create<QuiverCompt>(); }

    /// Hears what the scripts tell.
    using ScriptHost::notifyCallback;

    /// The owner, when it is one.
    virtual CoreLayer* getCoreLayer() const { return _coreLayer.get(); }
    virtual void setCoreLayer(CoreLayer* layer) { _coreLayer = layer; }
    virtual CoreNode* getCoreNode() const { return _coreNode.get(); }
    virtual void setCoreNode(CoreNode* node) { _coreNode = node; }

    void DelayRemoveOwer(float delay) override;

private:
    friend QuiverCompt* LoadQuiverComptFile4(const std::string& file, drovik::NodeLoaderLibrary* library,
                                             drovik::NotifyDevelopmentDelegate* receiver, engine::Ref* owner);

    engine::WeakPtr<CoreLayer> _coreLayer;
    engine::WeakPtr<CoreNode> _coreNode;
};

// Each answers the component on the scene's root, which the caller adds to its nodes. Never null: without a scene it
// has no owner. All notifications go to `receiver`, or to the component when that is null.

QuiverCompt* LoadQuiverComptFile4(const std::string& file, drovik::NodeLoaderLibrary* library,
                                  drovik::NotifyDevelopmentDelegate* receiver, engine::Ref* owner);
inline QuiverCompt* LoadQuiverComptFile2(const std::string& file, drovik::NotifyDevelopmentDelegate* receiver) {
    return LoadQuiverComptFile4(file, nullptr, receiver, nullptr);
}
inline QuiverCompt* LoadQuiverComptFile1(const std::string& file) {
    return LoadQuiverComptFile4(file, nullptr, nullptr, nullptr);
}
/// With "DrovikLoader" as well.
inline QuiverCompt* loadQuivrCompt(const std::string& file) {
    return LoadQuiverComptFile4(file, NodeLoaderLibrary(), nullptr, nullptr);
}

}  // namespace ririr
