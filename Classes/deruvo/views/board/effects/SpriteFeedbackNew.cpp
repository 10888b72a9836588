#include "deruvo/views/board/effects/SpriteFeedbackNew.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/sprites/Sprite.h"

namespace Vellora {

using engine::Node, vornutils::QCoreLayer;

namespace {

constexpr const char* PictureMember = "宝石高光换图";

}  // namespace

SpriteFeedbackNew* SpriteFeedbackNew::create(int sweepPoolSize, int highlightPoolSize, int layersPerTick) {
    return engine::create<SpriteFeedbackNew>(&SpriteFeedbackNew::init, sweepPoolSize, highlightPoolSize, layersPerTick);
}

bool SpriteFeedbackNew::init(int sweepPoolSize, int highlightPoolSize, int layersPerTick) {
    _sweeps.size = sweepPoolSize;
    _highlights.size = highlightPoolSize;
    _layersPerTick = std::max(layersPerTick, 1);
    return true;
}

// ---- Pools

SpriteFeedbackNew::Layer SpriteFeedbackNew::Pool::make() const {
    const Layer layer = QCoreLayer::Layer(scene);
    if (!layer) return nullptr;
    layer->setContentSize(contentSize);
    layer->setAnchorPoint(anchor);
    return layer;
}

SpriteFeedbackNew::Layer SpriteFeedbackNew::Pool::take() {
    if (layers.empty()) return make();
    const Layer layer = std::move(layers.back());
    layers.pop_back();
    return layer;
}

void SpriteFeedbackNew::Pool::put(const Layer& layer) {
    layer->stopAllActions();
    layer->removeFromParent();
    if (int(layers.size()) < size) layers.push_back(layer);
}

void SpriteFeedbackNew::startAsyncPreload(Node* host) {
    if (isPreloadComplete() || !host || _schedulerNode) return;
    _schedulerNode = Node::create();
    host->addChild(_schedulerNode.get(), 0, "_sfn_scheduler");
    _schedulerNode->schedule([this](float) { _onPreloadTick(); }, "_sfn_preload");
}

void SpriteFeedbackNew::_onPreloadTick() {
    for (int i = 0; i < _layersPerTick && !isPreloadComplete(); ++i, ++_sweepsCreated)
        if (const Layer sweep = createSweepInstance()) _sweeps.put(sweep);
    if (isPreloadComplete()) stopAsyncPreload();
}

void SpriteFeedbackNew::stopAsyncPreload() {
    if (_schedulerNode) _schedulerNode->removeFromParent();
    _schedulerNode.reset();
}

// ---- Sweeps

SpriteFeedbackNew::Layer SpriteFeedbackNew::obtainSweep() {
    return _sweeps.take();
}

void SpriteFeedbackNew::recycleSweep(const Layer& sweep) {
    if (!sweep) return;
    sweep->setScale(1);
    _sweeps.put(sweep);
}

// ---- Highlights

SpriteFeedbackNew::Layer SpriteFeedbackNew::obtainHighlight(const std::string& picture, const std::string& scale) {
    const Layer highlight = _highlights.take();
    if (!highlight) return nullptr;
    highlight->setCBSpriteName(PictureMember, picture);
    engine::Sprite* sprite = scale.empty() ? nullptr : highlight->getSprite(PictureMember);
    if (sprite) sprite->setScale(float(base::leadingNumber(scale)));
    return highlight;
}

void SpriteFeedbackNew::recycleHighlight(const Layer& highlight) {
    if (highlight) _highlights.put(highlight);
}

engine::Vec2 SpriteFeedbackNew::getEffectAnchorWorldPos(const QCoreLayer* layer) {
    if (!layer || layer->getChildren().empty()) return {};
    const auto& inner = layer->getChildren()[0]->getChildren();
    return (inner.size() > 1 ? inner[1].get() : static_cast<const Node*>(layer))->convertToWorldSpace(engine::Vec2());
}

}  // namespace Vellora
