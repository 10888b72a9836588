/*
 * Shows a reward as a stream of tokens: a job on the icon spawns them at shrinking intervals, an
 * action sequence carries them to the icon, and the last arrival schedules the callback. The jobs
 * run on the icon while the scenes are its siblings, so what a flight puts up is recorded by
 * `place` and taken down by the destructor. The callback comes through a job as well, and a flight
 * destroyed before that job runs doesn't call it.
 */
#include "ActivityLib/Base/pages/TokenFlight.h"

#include "ActivityLib/Base/pages/Pages.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"
#include "engine/text/Label.h"
#include "vorn_utils/QCore/Draws.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace actlib {

using namespace engine;
using vornutils::QCoreLayer;
using vornutils::randomInt;

namespace {

constexpr char TickJob[] = "SCH_Collect", DoubleJob[] = "SCH_Collect_Double", DoneJob[] = "SCH_Coll_Done";
constexpr int MostTokens = 10, NumbersZ = 100;

// Both control points lie about 150 above the goal, so the token climbs and then drops into the
// icon from above. The first is shifted by half the offset towards the side where the token
// started.
IntervalAction* arc(Vec2 goal, Vec2 offset) {
    const Vec2 above = goal + Vec2(0, 150);
    return Ease::create(BezierTo::create(0.4f, {goal, 2, {above + offset * 0.5f, above}}), Curve::RateIn, 2);
}

}  // namespace

TokenFlight::TokenFlight(Page* icon, Plan plan, std::function<void(bool)> done)
    : _icon(icon), _plan(std::move(plan)), _done(std::move(done)) {
    // At most ten fly: a count of 7 doubled would be 14 and is cut to 10.
    _tokensLeft = _tokenCount = std::min(_plan.count * (_plan.doubled ? 2 : 1), MostTokens);
    if (_tokenCount < 1) {
        finish(false, TickJob, 0.02f);
        return;
    }
    _ticksToNext = randomInt(1, 5);
    _icon->schedule([this](float) { tick(); }, TickJob, 0.015f);
}

// The jobs and the tokens' sequences capture a bare `this`, so neither may outlive the flight.
TokenFlight::~TokenFlight() {
    for (const char* job : {TickJob, DoubleJob, DoneJob}) _icon->unschedule(job);
    for (const auto& effect : _effects)
        if (effect) effect->removeFromParent();
}

void TokenFlight::tick() {
    if (--_ticksToNext > 0) return;
    _ticksToNext = _tickInterval;
    // The gaps run 10, 9, 8, 7, 6, 5 ticks and stay at 5, from about 0.15 down to 0.075 seconds.
    _tickInterval = std::max(int(_tickInterval * 0.95), 5);
    spawn();
    if (--_tokensLeft <= 0) _icon->unschedule(TickJob);
}

void TokenFlight::spawn() {
    QCoreLayer* token = _icon->getParent() ? readScene(_plan.token) : nullptr;
    if (!token) {
        // Makes `tick` drop its job as soon as this returns. Tokens still under way can't bring
        // the arrivals up to `_tokenCount` any more, so `arrive` won't call `finish` a second
        // time.
        _tokensLeft = 0;
        return finish(true, DoneJob, 0);
    }
    const bool first = _tokensLeft == _tokenCount;
    Vec2 offset(side() * 135, 0);
    if (!first) offset = {side() * float(randomInt(120, 150)), float(20 - randomInt(0, 40))};
    _icon->getParent()->addChild(token);
    // The order falls from token to token, from +10 to +1 for ten, so an earlier one lies above a
    // later one.
    place(token, offset, _tokensLeft);
    token->playAnim("in");
    playSound("Act_custombonus_showup");

    const float rest = !first ? 0.08f : _plan.doubled ? 0.4f : 0.15f;
    const auto takeOff = [token] {
        if (token->isValidAnim("collect")) token->playAnim("collect");
    };
    // The goal is read now: an icon that moves afterwards isn't followed.
    token->runAction(Sequence::create(Delay::create(token->getAnimTime("in") + rest), Call::create(takeOff),
                                      Delay::create(0.03f), arc(_icon->getPosition(), offset),
                                      Call::create([this, token] { arrive(token); })));
    if (first) announce(offset + Vec2(side() * 50, 0));
}

/// Says in numbers what the tokens can't show.
void TokenFlight::announce(Vec2 offset) {
    const int count = _plan.count;
    if (_plan.doubled) {
        // Numbers appear on the side where the tokens do, away from the icon.
        const char* timeline = _plan.iconOnLeft ? "动画_左" : "动画_右";
        const auto show = [=, this](float) { showNumbers("common_双倍奖励动画", timeline, offset, count, 2 * count); };
        _icon->scheduleOnce(show, DoubleJob, 0.1f);
    } else if (count > MostTokens) {
        showNumbers("common_飘字", "开始", offset, count, count);
    }
}

void TokenFlight::showNumbers(const char* scene, const char* timeline, Vec2 offset, int before, int now) {
    QCoreLayer* numbers = playEffectScene(scene, timeline, _icon->getParent());
    if (!numbers) return;
    place(numbers, offset, NumbersZ);
    for (const auto& [name, number] : {std::pair("原始数字", before), std::pair("新的数字", now)})
        if (Label* label = numbers->getLabel(name)) label->setString("+" + std::to_string(number));
}

void TokenFlight::arrive(QCoreLayer* token) {
    playSound("Act_custombonus_collect");
    vibrateLanding();
    if (token->isValidAnim("out"))
        token->playAnimAndRemoveSelf("out");
    else
        token->removeFromParent();

    if (++_tokensArrived == _tokenCount) {
        if (Node* sparks = playEffectScene("efx_collected", "efx", _icon->getParent())) place(sparks, {}, 0);
        finish(true, DoneJob, 0.1f);
    }
    _icon->runBehaviacWhitFunName("收集");
}

void TokenFlight::finish(bool flew, const char* job, float delay) {
    // Deferred, with its own copy of the callback, because the callback may release the flight:
    // `arrive` still uses `_icon` after this call, and the constructor hasn't returned yet.
    _icon->scheduleOnce([done = _done, flew](float) { done(flew); }, job, delay);
}

void TokenFlight::place(Node* effect, Vec2 offset, int z) {
    effect->setPosition(_icon->getPosition() + offset);
    effect->setLocalZOrder(_icon->getLocalZOrder() + z);
    effect->setTag(EffectTag);
    // Held weakly, as tokens remove themselves after landing.
    _effects.emplace_back(effect);
}

}  // namespace actlib
