#include "ActivityLib/Lava/LavaMoves.h"

#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"
#include "engine/actions/Instants.h"

namespace actlib {

using namespace engine;

namespace {

IntervalAction* arc(Vec2 from, Vec2 to, float wait, float seconds, const Continuation& onLanded) {
    auto* way = BezierTo::create(seconds, {to, 2, {from + Vec2(0, 100), to + Vec2(0, 200)}});
    return Sequence::create(Delay::create(wait), Ease::create(way, Curve::RateIn, 1.6f),
                            Call::create(Continuation([=] { run(onLanded); })));
}

}  // namespace

void playerJump(Node* figure, Vec2 target, Continuation onLanded) {
    const Vec2 from = figure->getPosition();
    const float pace = (target - from).length() / 200, lean = (target.x - from.x) / 200;
    const auto squash = [figure](float seconds, float x, float y) {
        return ScaleTo::create(seconds, x * figure->getScaleX(), y * figure->getScaleY());
    };
    const auto tilt = [=](float time, float degrees) { return RotateTo::create(time * pace, degrees * lean); };
    const auto rest = [=](float time) { return Delay::create(time * pace); };

    figure->runAction(Sequence::create(squash(0.015f, 1.1f, 0.9f), squash(0.09f * pace, 0.85f, 1.15f),
                                       squash(0.15f * pace, 1, 1), rest(0.075f), squash(0.045f * pace, 0.85f, 1.15f),
                                       squash(0.03f * pace, 1.05f, 0.95f), squash(0.015f * pace, 1, 1)));
    figure->runAction(Sequence::create(tilt(0.06f, 15), tilt(0.255f, 0), rest(0.06f), tilt(0.06f, 7), tilt(0.045f, -3),
                                       tilt(0.03f, 0)));
    figure->runAction(Sequence::create(
        rest(0.27f), Call::create([figure] { figure->setLocalZOrder(figure->getLocalZOrder() - 5000); })));
    figure->runAction(arc(from, target, 0.015f, 0.36f * pace, onLanded));
}

void playerFall(Node* figure, Vec2 target, Continuation onLanded) {
    const Vec2 from = figure->getPosition();
    const float pace = (target - from).length() / 120, sway = 0.09f * pace;
    figure->setLocalZOrder(figure->getLocalZOrder() + 10000);
    figure->runAction(Sequence::create(SkewTo::create(sway, 1.15f, 0.9f), SkewTo::create(0.03f * pace, 0.8f, 1.2f),
                                       SkewTo::create(sway, 1, 1)));
    figure->runAction(arc(from, target, sway, 0.36f * pace, onLanded));
}

}  // namespace actlib
