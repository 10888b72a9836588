#pragma once

#include "engine/values/Containers.h"
#include "engine/widgets/Button.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/SceneView.h"

/// A house ad over the whole screen. Neither touches nor keys get past it. It closes at the end of its timeline
/// "close", or when it is cleaned up with its scene.
class VornInterstitialAdLayer : public engine::Layer, public house_ads::SceneView {
public:
    static VornInterstitialAdLayer* create() { return engine::create<VornInterstitialAdLayer>(); }
    ~VornInterstitialAdLayer() override;

    /// Puts the ad whose folder is searched first on the running scene, in the place of the one there, which tells
    /// nobody of its end. False without a scene, and when it can't be built.
    static bool Show();
    /// Builds it and reports its show. Null when the scene can't be built.
    static VornInterstitialAdLayer* Layer();
    /// The one on the screen, or null.
    static VornInterstitialAdLayer* getInstance() { return _instance; }

    /// Takes its own player out of those of a load.
    void setAnimationManagers(const engine::Map<engine::Node*, drovik::VORNAnimationManager>& managers);
    /// Reports a show.
    void setContent();
    /// Closes at once, and tells the host too.
    void removeSelf();

    bool onAssignVORNMemberVariable(engine::Ref* target, Text name, engine::Node* node) override;
    ControlHandler onResolveVORNCCControlSelector(engine::Ref* target, Text name) override;
    void onNodeLoaded(engine::Node* node, drovik::NodeLoader* loader) override;
    void completedAnimationSequenceNamed(Text name, int id, int tag) override;

    void onEnter() override;
    void onExit() override;
    void cleanup() override;
    void onKeyReleased(engine::KeyCode, engine::KeyEvent* event) override { event->stopPropagation(); }

private:
    void onCloseClick();
    void close();
    bool leave();
    bool resign();

    static inline VornInterstitialAdLayer* _instance = nullptr;

    engine::WeakPtr<engine::Button> _btnClose, _btnDownload;
    engine::WeakPtr<engine::Layer> _layerWrapper;
    engine::WeakPtr<engine::Node> _nodeTableView, _ndBg;
};
