#include "favorites/FavoritesCard.h"

#include "engine/pictures/TextureCache.h"
#include "engine/sprites/Sprite.h"
#include "engine/widgets/Control.h"

using namespace engine;

namespace {

constexpr float PictureWidth = 1000;
constexpr int LargeZ = 10000;

}  // namespace

FavoritesCard* FavoritesCard::create(int index, const FavoritesCardParam& card) {
    return engine::create<FavoritesCard>(&FavoritesCard::_init, index, card);
}

FavoritesCard::~FavoritesCard() {
    if (_displayLayer) _displayLayer->removeFromParent();
}

bool FavoritesCard::_init(int index, const FavoritesCardParam& card) {
    _card = card;
    setName("card" + std::to_string(index));
    auto* layer =
        actlib::addPart("favorites_卡片.drovik", this, [this](const auto& told) { onNotifyDevelopment(told); });
    if (!layer) return true;
    layer->setCoderDataVar("P-已解锁", actlib::yesOrNo(!card.locked));
    if (!card.locked) layer->setCoderDataVar("P-标题", card.picTitle);
    layer->setCoderDataVar("P-等级范围", std::to_string(card.firstLevel()) + " - " + std::to_string(card.lastLevel()));
    layer->runBehaviacWhitFunName("初始化");
    return true;
}

void FavoritesCard::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    if (told.name == "绑定按钮") {
        _button = told.node;
        if (auto* control = dynamic_cast<Control*>(told.node)) control->setControlSwallowTouches(false);
    }
    if (told.name == "绑定图片") _pictureHolder = told.node;
    if (told.name == "点击" && !_card.locked) showLarge();
}

void FavoritesCard::showLarge() {
    const auto hear = [this](const vornutils::QuiverNotifyData& told) {
        if (told.name != "点击关闭" || !_displayLayer) return;
        Node* large = std::exchange(_displayLayer, nullptr).get();
        actlib::after(0.01f, large, [large] { large->removeFromParent(); });
    };
    if (!_displayLayer) _displayLayer = actlib::openPage("favorites_展示界面.drovik", actlib::guarded(this, hear));
    if (!_displayLayer) return;
    _displayLayer->setLocalZOrder(LargeZ);
    _displayLayer->setCoderDataVar("P-图片标题", _card.picTitle);
    _displayLayer->setCoderDataVar("P-图集名", _card.plistName);
    _displayLayer->setCoderDataVar("P-图片名", _card.picName);
    _displayLayer->setCoderDataVar("P-描述", _card.desc);
    _displayLayer->runBehaviacWhitFunName("初始化");
}

void FavoritesCard::onEnter() {
    Node::onEnter();
    Texture* texture = _card.locked || !_pictureHolder ? nullptr : TextureCache::get().addImage(_card.picName);
    if (!texture) return;
    Sprite* picture = Sprite::createWithTexture(texture);
    picture->setScale(PictureWidth / picture->getContentSize().width);
    _pictureHolder->addChild(picture);
}

void FavoritesCard::onExit() {
    if (_pictureHolder) _pictureHolder->removeAllChildren();
    TextureCache::get().removeTextureForKey(_card.picName);
    Node::onExit();
}
