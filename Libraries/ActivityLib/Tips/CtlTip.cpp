#include "ActivityLib/Tips/CtlTip.h"

#include "engine/nodes/Scene.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/sprites/NineSliceSprite.h"
#include "engine/stage/Director.h"
#include "engine/text/Label.h"

namespace actlib {

using namespace engine;

namespace {

float shiftOf(TipPos position, float width, float worldX) {
    const float half = width / 2, margin = half + 20, right = Director::get().getVisibleSize().width - worldX;
    switch (position) {
        case TipPos::Left:
            return 100 - half;
        case TipPos::Right:
            return half - 100;
        case TipPos::FarLeft:
            return 50 - half;
        case TipPos::FarRight:
            return half - 50;
        case TipPos::OnScreen:
            return worldX < margin ? margin - worldX : std::min(right - margin, 0.f);
    }
    return 0;
}

/// The area has room for two rows of three.
Size sizeOfBox(Size area, size_t items) {
    if (items == 2 || items == 4) area.width *= 0.6f;
    if (items == 2 || items == 3) area.height *= 0.5f;
    return {area.width + 40, area.height + 20};
}

}  // namespace

CtlTip* CtlTip::showBubble(std::vector<BoxItemInTips> items, const std::string& text, const Node* anchor,
                           TipPos position, float height, Node* parent, const Rect& capInsets) {
    if (!parent) parent = Director::get().getRunningScene();
    CtlTip* tip = create();
    tip->setCCB("tp_tips_底_new");
    tip->setBGPng("pass_tips_1.png", capInsets);
    tip->setContent("活动字体_txt_blue.fnt", text);
    tip->setBoxItems(std::move(items));
    tip->showAt(parent, anchor->getPositionIn(parent) + Vec2(0, height), position);
    return tip;
}

void CtlTip::setBGPng(const std::string& frame, const Rect& capInsets) {
    _bgFrame = frame;
    _capInsets = capInsets;
}

void CtlTip::setContent(const std::string& fontFile, const std::string& text) {
    _fontFile = fontFile;
    _text = text;
}

// ---- Coming and going

void CtlTip::showAt(Node* parent, Vec2 point, TipPos position) {
    Page* bubble = addPart(_bubbleTemplate, parent, ear());
    _layer = bubble ? bubble : Node::create();
    if (!bubble) parent->addChild(_layer);
    _layer->setAttachment(this);
    release();
    if (!bubble) return;

    bubble->setPosition(point);
    bubble->runBehaviacWhitFunName("初始化");
    if (_contentNode) {
        Size size;
        Node* content = _items.empty() ? getTextNode(size) : getBoxNode(size);
        content->setPositionX(shiftOf(position, size.width, parent->convertToWorldSpace(point).x));
        _contentNode->addChild(content);
    }
    bubble->runBehaviacWhitFunName("显示");
}

void CtlTip::disappear(bool atOnce) {
    if (!_layer) return release();
    if (atOnce) return _layer->removeFromParent();
    if (auto* bubble = dynamic_cast<Page*>(_layer)) bubble->runBehaviacWhitFunName("隐藏");
    after(1, _layer, [layer = _layer] { layer->removeFromParent(); });
}

// ---- What it holds

Node* CtlTip::getTextNode(Size& size) {
    Node* content = Node::create();
    Label* label = Label::createWithBMFont(_fontFile, _text);
    if (!label) return content;
    label->setScale(0.4f);
    label->setAnchorPoint({0.5f, 0.5f});
    const Size letters = label->getBoundingBox().size;
    size = {letters.width + 60, letters.height + 50};
    label->setPosition(0, size.height / 2 + 3);
    label->setName("tip_text");
    addBackground(content, size);
    content->addChild(label);
    return content;
}

Node* CtlTip::getBoxNode(Size& size) {
    Node* content = Node::create();
    Page* box = addPart(_boxTemplate, content, ear());
    if (!box) return content;
    box->setCoderDataVar("P-奖励数量", std::to_string(_items.size()));
    box->runBehaviacWhitFunName("初始化");
    for (const auto& widget : _itemWidgets) widget->doOwnInit();
    box->runBehaviacWhitFunName("显示");

    size = sizeOfBox(_contentArea ? _contentArea->getContentSize() : Size(), _items.size());
    box->setAnchorPoint({0.5f, 0.5f});
    box->setPosition(0, size.height / 2 + 5);
    addBackground(content, size);
    return content;
}

void CtlTip::addBackground(Node* content, Size size) const {
    content->setCascadeOpacityEnabled(true);
    SpriteFrame* frame = SpriteFrameCache::get().getFrame(_bgFrame);
    if (!frame) return;
    auto* background = NineSliceSprite::createWithSpriteFrame(frame);
    background->setInsetLeft(_capInsets.minX());
    background->setInsetTop(_capInsets.minY());
    background->setInsetRight(frame->getOriginalSize().width - _capInsets.maxX());
    background->setInsetBottom(frame->getOriginalSize().height - _capInsets.maxY());
    background->setContentSize(size * 2);
    background->setScale(0.5f);
    background->setAnchorPoint({0.5f, 0});
    background->setName("tip_body");
    content->addChild(background, -1);
}

Page::NotifyCallback CtlTip::ear() {
    return guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
}

void CtlTip::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "绑定内容节点") _contentNode = told.node;
    if (told.name == "绑定内容区域") _contentArea = told.node;
    if (told.name == "绑定奖励" && _itemWidgets.size() < _items.size()) {
        auto* widget = CtlTipItemInBox::create(told.manager, &_items[_itemWidgets.size()]);
        _itemWidgets.push_back(RefPtr<CtlTipItemInBox>::adopt(widget));
    }
}

}  // namespace actlib
