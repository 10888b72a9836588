// How the cat's bar plays a finished day.

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Daily/DailyHandler.h"
#include "ActivityLib/Daily/UI/IG_CatProgress.h"
#include "ActivityLib/Daily/UI/LyGetAward.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

namespace {

constexpr char StateChange[] = "init_1_init_2";

IntervalAction* call(const Continuation& work) {
    return Call::create(work);
}

}  // namespace

void IG_CatProgress::playProgressAnim() {
    _canClick = false;
    _isPlaying = true;
    _cat->setVisible(true);
    _cat->unschedule("SCH_CAT_INIT");
    if (_day == 1) _cat->playAnim("yin_in");
    scheduleOnce([this](float) { walk(); }, "SCH_RUN_PROGRESS", 0.6f);
}

/// One second in all.
void IG_CatProgress::walk() {
    const std::vector<float> percents = calProgress(_day);
    const std::vector<Vec2> path = calCatPos(_day);
    const int tier = tierOf(_day);
    std::vector<IntervalAction*> steps;

    float toTier = 0;
    if (const float x = _cat->getPosition().x; path.size() == 2 && path[1].x != x) {
        toTier = std::clamp((path[0].x - x) / (path[1].x - x), 0.f, 1.f);
        steps.push_back(stride(toTier, path[0], percents[0]));
    }
    if (tier >= 0) steps.push_back(call([this, tier] { passTier(tier); }));
    steps.push_back(stride(1 - toTier, path.back(), percents.back()));

    steps.push_back(call([this] {
        _cat->playAnim("yin_jin");
        showNumber(_cat, "jinSe_maoMi_tianShu", _day);
    }));
    steps.push_back(Delay::create(_cat->getAnimTime("yin_jin")));
    steps.push_back(call([this] { settle(); }));
    // The cat's own timelines may stop what it runs, but not what its start does.
    _start->runAction(Sequence::create(steps));
}

IntervalAction* IG_CatProgress::stride(float seconds, Vec2 place, float percent) {
    const Continuation setOff = [=, this] {
        _cat->runAction(MoveTo::create(seconds, place));
        for (Node* bar : {_fill, _glow})
            if (bar) bar->runAction(ProgressTo::create(seconds, percent));
    };
    return Sequence::create(call(setOff), Delay::create(seconds));
}

void IG_CatProgress::passTier(int index) {
    const Tier& tier = _tiers[size_t(index)];
    if (tier.base) tier.base->playAnimAndRemoveSelf("out");
    if (!tier.award) return;
    if (&tier == &_tiers.back())
        showMember(tier.award.get(), "maoTou_liZi", true);
    else
        tier.award->setCBSpriteName("jiangLi_3_guang", _picturePrefix + std::to_string(index + 1) + "_3_guang.png");
    tier.award->playAnim("init_jiangLi");
}

void IG_CatProgress::settle() {
    const int tier = tierOf(_day);
    const bool isFinal = dailyConfig().bNeedFinish(_day);
    const auto goOn = [=, this](float) {
        _isPlaying = false;
        if (tier < 0) return DailyHandler::getInstance()->bannerUpdated();
        if (isFinal && _tiers.back().award) _tiers.back().award->setVisible(false);
        flyAward(size_t(tier) + 1 < _tiers.size() ? _tiers[size_t(tier)].award.get() : nullptr);
    };
    _state->playAnim(StateChange, goOn, "SCH_REMOVE_BLACK");
    dailyData().setFirstFinish(false);
    _isPlaying = tier < 0 && !isFinal;
    _canClick = tier < 0;
}

void IG_CatProgress::flyAward(QCoreLayer* tierLayer) {
    DailyHandler& handler = *DailyHandler::getInstance();
    const bool isFinal = dailyConfig().bNeedFinish(_day);
    LyGetAward* popup = tierLayer || isFinal ? LyGetAward::Layer() : nullptr;
    if (!handler.show(popup)) {
        if (tierLayer) tierLayer->setVisible(false);
        return handler.rewardGot();
    }
    if (isFinal) return;

    // It flies inside the popup, in front of all, and so it never outlives it.
    vornutils::changeNodeParent(tierLayer, popup);
    tierLayer->setLocalZOrder(DailyHandler::LayerZ + 1);
    tierLayer->playAnim("feiXing");
    const Vec2 goal = popup->getAwardNode()->getPositionIn(popup);
    const Continuation arrive = [=] {
        vornutils::changeNodeParent(tierLayer, popup->getAwardNode());
        popup->setAwardLayer(tierLayer);
    };
    const float seconds = tierLayer->getCustomeProperty("feiXing_time").asFloat();
    tierLayer->runAction(Sequence::create(MoveTo::create(seconds, goal), call(arrive)));
}

}  // namespace actlib
