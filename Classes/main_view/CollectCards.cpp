// A card that flies into the map's collection: plainly, or on a postcard.

#include "ActivityLib/Base/pages/Pages.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"
#include "favorites/FavoritesSystem.h"
#include "features/SystemManager.h"
#include "main_view/CtlMainView.h"
#include "map/Feedback.h"
#include "player/Player.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

using namespace engine;
using actlib::guarded;
using vornutils::changeNodeParent;

namespace {

IntervalAction* speedingUp(IntervalAction* action) {
    return Ease::create(action, Curve::RateIn, 1.8f);
}

void cardLanded() {
    feedback::vibrate();
    if (FavoritesSystem* favorites = SystemManager::getInstance()->favorites) favorites->someCardCollected();
}

FavoritesItem lastCard() {
    const FavoritesSystem* favorites = SystemManager::getInstance()->favorites;
    const int level = WL::currentPlayer->getLevel();
    return favorites ? favorites->getFavorItemInfo(level - 1) : FavoritesItem();
}

}  // namespace

Vec2 CtlMainView::placeOfCollection() const {
    return _overlayNode->convertToNodeSpace(_favoritesEntry->convertToWorldSpace(Vec2()));
}

void CtlMainView::collectCoverV1(Node* card, std::function<void()> done) {
    if (!_favoritesEntry) return actlib::run(done);
    changeNodeParent(card, _overlayNode);
    const auto land = [done] {
        cardLanded();
        actlib::run(done);
    };
    card->runAction(Sequence::create(
        Delay::create(0.15f), Call::create([] { feedback::sound("Card_collect"); }),
        Ease::create(ScaleBy::create(0.3f, 1.2f), Curve::RateOut, 2), Delay::create(0.2f),
        Spawn::create(speedingUp(ScaleTo::create(1, 0.13f)), speedingUp(MoveTo::create(1, placeOfCollection()))),
        FadeOut::create(0.05f), Call::create(land), RemoveSelf::create()));
}

void CtlMainView::collectCoverV2(Node* card, std::function<void()> done) {
    if (!_favoritesEntry) return actlib::run(done);
    _postcards.push_back([this, held = RefPtr<Node>(card), done] { showPostcard(held.get(), done); });
    if (_postcards.size() > 1) return;
    changeNodeParent(_favoritesEntry, _overlayNode);
    const auto show = [this](float) { actlib::runOnce(_postcards.front()); };
    _overlayNode->scheduleOnce(guarded(this, [this](float) { run("出场"); }), "SCH_Prepare4Snapshot", 0.1f);
    _overlayNode->scheduleOnce(guarded(this, show), "SCH_ShowSnapshot", 0.25f);
}

void CtlMainView::showPostcard(Node* card, const std::function<void()>& done) {
    actlib::Page* layer = actlib::openPage("favorites_明信片.drovik", nullptr, _overlayNode);
    if (!layer) {
        card->removeFromParent();
        return postcardLanded(done);
    }
    const auto hear = [=, this, held = RefPtr<Node>(card)](const vornutils::QuiverNotifyData& told) {
        if (told.name == "绑定图片父节点" && told.node) changeNodeParent(held.get(), told.node);
        if (told.name == "绑定明信片节点") _postcardNode = told.node;
        if (told.name != "开始收集" || !_postcardNode) return;
        flyPostcard(layer, done);
        if (told.node) told.node->runAction(FadeOut::create(0.03f));
    };
    layer->registerOnNotify(guarded(this, hear));
    layer->runBehaviacWhitFunName("初始化");

    const FavoritesItem item = lastCard();
    const Vec2 goal = _favoritesEntry->convertToWorldSpace(Vec2());
    layer->setCoderDataVar("P-标题", item.picTitle);
    layer->setCoderDataVar("P-描述", item.desc);
    layer->setCoderDataVar("P-收集位置x", std::to_string(goal.x));
    layer->setCoderDataVar("P-收集位置y", std::to_string(goal.y));
    const float width = std::max(card->getContentSize().width, 1.f);
    card->setScale(2.2727273f);
    card->runAction(speedingUp(Sequence::create(MoveTo::create(0.5f, {}), ScaleTo::create(0.5f, 1000 / width))));
    layer->runBehaviacWhitFunName("显示");
}

void CtlMainView::flyPostcard(Node* layer, const std::function<void()>& done) {
    constexpr float Seconds = 1.5f;
    Node* postcard = std::exchange(_postcardNode, nullptr);
    changeNodeParent(postcard, _overlayNode);
    const Vec2 from = postcard->getPosition(), to = placeOfCollection();
    const BezierConfig way{to, 2, {from.lerp(to, 0.6f) + Vec2(0, -100), {}}};
    const auto land = [=, this] {
        layer->removeFromParent();
        postcardLanded(done);
    };
    postcard->runAction(Sequence::create(
        Spawn::create(ScaleTo::create(Seconds, 0.1f), RotateBy::create(Seconds, 360), BezierTo::create(Seconds, way)),
        FadeOut::create(0.03f), Call::create(actlib::Continuation(guarded(this, land))), RemoveSelf::create()));
    feedback::sound("Album_letter_fly");
}

void CtlMainView::postcardLanded(const std::function<void()>& done) {
    feedback::sound("Album_letter_settle");
    cardLanded();
    const auto goOn = [this] {
        _postcards.pop_front();
        _postcards.empty() ? run("入场") : actlib::runOnce(_postcards.front());
    };
    actlib::after(0.2f, _mainLayer.get(), guarded(this, goOn));
    actlib::run(done);
}
