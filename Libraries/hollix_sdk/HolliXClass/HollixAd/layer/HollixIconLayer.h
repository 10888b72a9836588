#pragma once

#include "engine/nodes/Node.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/SceneView.h"

/// The moving icon of one house ad. The class of its scene's root bears the file's name.
class HollixIconLayer : public engine::Node, public house_ads::SceneView {
public:
    static HollixIconLayer* create() { return engine::create<HollixIconLayer>(); }
    /// Null when the scene can't be built.
    static HollixIconLayer* Layer(Text path);

    /// Into the middle of the parent, as wide as that and cut to it.
    void toParentLayer(engine::Node* parent);

    void onEnter() override;
};
