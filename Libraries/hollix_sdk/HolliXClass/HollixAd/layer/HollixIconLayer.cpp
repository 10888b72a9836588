/*
 * Loads an icon's scene, fits it into a node of the game and plays its `open` animation.
 */
#include "hollix_sdk/HolliXClass/HollixAd/layer/HollixIconLayer.h"

#include "drovik/nodes/PolygonClippingNode.h"
#include "hollix_sdk/HolliXClass/HollixAd/layer/Loaders.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

HollixIconLayer* HollixIconLayer::Layer(Text path) {
    // The class name is the file's name without its suffix: `abc/abc_adIcon.ccbi` gives
    // `abc_adIcon`.
    const std::string className = HollixTool::getFileNameNoSuffix(HollixTool::getFileNameForPath(path));
    return static_cast<HollixIconLayer*>(read(path, className, engine::make<HollixIconLayerLoader>().get()));
}

void HollixIconLayer::toParentLayer(engine::Node* parent) {
    if (!parent) return;
    const engine::Size size = parent->getContentSize();
    auto* clip = drovik::PolygonClippingNode::create();
    clip->setPolygonVerts({{0, 0}, {size.width, 0}, {size.width, size.height}, {0, size.height}});
    clip->setContentSize(size);
    clip->setCascadeOpacityEnabled(true);
    parent->addChild(clip);

    // Fitted by width alone: an icon 200 wide in a parent of 100 gets 0.5, and what then exceeds
    // the parent's height is clipped. The check avoids a division by zero.
    if (getContentSize().width > 0) setScale(size.width / getContentSize().width);
    setIgnoreAnchorPointForPosition(false);
    setAnchorPoint({0.5f, 0.5f});
    setPosition(size.asPoint() / 2);
    clip->addChild(this);
    play("open");
}

void HollixIconLayer::onEnter() {
    Node::onEnter();
    // Starts the animation anew each time the node comes back onto the stage.
    play("open");
}
