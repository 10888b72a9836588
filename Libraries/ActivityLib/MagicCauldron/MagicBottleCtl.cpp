#include "ActivityLib/MagicCauldron/MagicBottleCtl.h"

#include "ActivityLib/Base/pages/RowList.h"
#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"
#include "base/Log.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/widgets/Control.h"
#include "skeleton/SkeletonNode.h"

namespace actlib {

using namespace engine;

namespace {

/// The moves, and the notifications that end them.
const std::map<std::string, std::string> Moves = {
    {"入场动画", "入场完成"}, {"放置动画", "放置完成"}, {"返回动画", "返回完成"},
    {"展示动画", "展示完成"}, {"飞行动画", "飞行完成"},
};

}  // namespace

void letTouchesPass(Node* button) {
    if (auto* control = dynamic_cast<Control*>(button)) control->setControlSwallowTouches(false);
}

MagicBottleCtl* MagicBottleCtl::create(bool onShelf, ALBaseRuntime* runtime, int index, int color) {
    auto* bottle = engine::create<MagicBottleCtl>(&Node::init);
    bottle->init(onShelf, runtime, index, color);
    return bottle;
}

void MagicBottleCtl::init(bool onShelf, ALBaseRuntime* runtime, int index, int color) {
    setName((onShelf ? "placed" : "offered") + std::to_string(color));
    _runtime = static_cast<MagicCtlRuntime*>(runtime);
    _onShelf = onShelf;
    _index = index;
    _color = color;
    const auto hear = [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); };
    _bottleLayer =
        addPart(_runtime->file().getBottlePageResName(), this, guarded(runtime->detailPage, guarded(this, hear)));
    cascadeBelow(this);
    _bottleLayer.play("初始化");
}

MagicCtlDetailPage& MagicBottleCtl::page() const {
    return static_cast<MagicCtlDetailPage&>(*_runtime->detailPage);
}

void MagicBottleCtl::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (auto* figure = dynamic_cast<skeleton::SkeletonNode*>(told.node); figure && told.name == "绑定spine") {
        figure->setSkin(_runtime->file().getBottleSkinName(_color));
        _spineParent = figure->getParent();
    }
    if (told.name == "绑定bottle4Anim") _bottle4AnimNode = told.node;
    if (told.name == "绑定验证完成瓶子按钮" || told.name == "绑定brokenBtn") letTouchesPass(told.node);
    if (told.name == "点击瓶子") onBottleBtnClick();
    if (told.name == "点击印记") onBrokenBtnClick();
    if (told.name == "播放完成") runAction(RemoveSelf::create());
    arrive(told.name);
}

// ---- Moves

void MagicBottleCtl::bottleAnimation(Vec2 from, Vec2 to, const std::string& name, Continuation done,
                                     bool restoreFullScale, float delay, float startScale) {
    if (name == "放置动画" && _spineParent) {
        _spineParent->setScale(startScale);
        _spineParent->runAction(ScaleTo::create(0.2f, restoreFullScale || !_shelf ? 1 : _shelf->getScale()));
    } else if (name == "飞行动画" && _spineParent && getParent()) {
        _spineParent->runAction(
            Sequence::create(Delay::create(0.2f), ScaleTo::create(0.633f, 0.6f / getParent()->getScale())));
    }
    if (name == "放置动画") _clickable = false;
    const auto move = Moves.find(name);
    if (move != Moves.end() && name != "入场动画") _waiting[move->second] = std::move(done);
    _bottleLayer.setWay(from, to).set("P-bottleCnt", _runtime->bottleCnt()).set("P-delay", delay);
    if (!_bottleLayer.play(name) && move != Moves.end()) arrive(move->second);
}

void MagicBottleCtl::bottleEntryAnimation(Vec2 from, Vec2 to, float delay) {
    bottleAnimation(from, to, "入场动画", nullptr, true, delay, 1);
}

void MagicBottleCtl::arrive(const std::string& end) {
    const RefPtr<MagicBottleCtl> alive(this);
    if (const auto waiting = _waiting.find(end); waiting != _waiting.end()) runOnce(waiting->second);
    if (end == "入场完成") {
        setPosition(Vec2());
        page().setUserCanInput(true);
    } else if (end != "放置完成") {
        return;
    }
    _clickable = true;
    if (_spineParent) _spineParent->setScale(1);
    if (_bottle4AnimNode) _bottle4AnimNode->setPosition(Vec2());
}

// ---- The judgement

bool MagicBottleCtl::settleBottle(int target, bool animate, float delay) {
    _settled = true;
    _bottleLayer.set("P-动画", animate).set("P-color", _color).set("P-delay", delay);
    _bottleLayer.play(target == _color ? "验证成功" : "验证失败");
    return target == _color;
}

void MagicBottleCtl::setHasSettle(bool settled) {
    _settled = settled;
    if (settled) _bottleLayer.play("验证成功");
}

// ---- Taps

void MagicBottleCtl::onBottleBtnClick() {
    if (!_clickable || !page().userCanInput()) return;
    if (_onShelf && _settled) {
        base::log::debug("events", "[已经验证] %d", _color);
        explain("匹配正确");
        _bottleLayer.play("恢复瓶子按钮");
    } else if (_onShelf) {
        _clickable = false;
        page().rebackBottle(_color, placeOf(this), _shelf->getScale());
        _shelf->someBottleReback(_index);
    } else if (_runtime->tokens() < 1) {
        page().showLackOfPotions();
    } else {
        _clickable = false;
        page().clickOneBottle(_index, guarded(this, [this] { removeFromParent(); }));
    }
}

void MagicBottleCtl::onBrokenBtnClick() {
    if (page().userCanInput()) explain("匹配错误2");
}

void MagicBottleCtl::explain(const std::string& tip) {
    page().showTip(tip + sideOf(_index, _runtime->bottleCnt()), placeOf(this) + Vec2(0, 25));
}

}  // namespace actlib
