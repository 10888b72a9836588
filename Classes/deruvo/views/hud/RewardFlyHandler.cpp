/*
 * Sends reward icons from one node to another, each as a scene layer of its own that is told its
 * start and end in world coordinates. A sequence on the container spaces the launches, and a
 * counter shared by the flights runs the caller's callback when it reaches zero. A flight counts
 * as landed when its scene says so, when its time is up, or when it couldn't start.
 */
#include "deruvo/views/hud/RewardFlyHandler.h"

#include <cstdio>

#include "base/Once.h"
#include "deruvo/views/SceneScripts.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"

namespace Vellora {

namespace {

std::string toText(float number) {
    char text[32];
    // "%g" keeps six significant digits and drops trailing zeros: 120.5 stays "120.5", 1234.567
    // becomes "1234.57".
    snprintf(text, sizeof text, "%g", double(number));
    return text;
}

engine::Vec2 worldPlace(const engine::Node& node) {
    // A position is in the parent's space, so the parent converts it. The node must have one.
    return node.getParent()->convertToWorldSpace(node.getPosition());
}

}  // namespace

void RewardFlyHandler::playMultipleRewardFly(engine::Node* from, engine::Node* to, const std::string& atlas,
                                             const std::string& image, int count, engine::Node* container, float delay,
                                             Done done) {
    if (count < 1 || !from || !to || !container) {
        if (done) done();
        return;
    }
    // The count sits behind a shared pointer because the callback is copied into each flight, and
    // all copies must lower the same number.
    const auto landed = [left = std::make_shared<int>(count), done = std::move(done)] {
        if (--*left == 0 && done) done();
    };
    // Both ends are retained, since the launches come later and either node might be gone by then.
    const auto fly = [from = engine::RefPtr(from), to = engine::RefPtr(to), icon = Icon{atlas, image}, container,
                      landed] { _playSingleRewardFly(from.get(), to.get(), icon, container, landed); };
    std::vector<engine::IntervalAction*> steps;
    if (delay > 0) steps.push_back(engine::Delay::create(delay));
    // With three icons and a delay of 0.5 they leave at 0.5, 0.55 and 0.6 seconds.
    for (int i = 0; i < count; ++i) {
        if (i > 0) steps.push_back(engine::Delay::create(0.05f));
        steps.push_back(engine::Call::create(fly));
    }
    container->runAction(engine::Sequence::create(steps));
}

void RewardFlyHandler::_playSingleRewardFly(engine::Node* from, engine::Node* to, const Icon& icon,
                                            engine::Node* container, Done done) {
    auto* layer = from->getParent() && to->getParent() ? loadSceneLayer("Lirasto_结算模块_结算页_结算奖励物飞行.drovik")
                                                       : nullptr;
    if (!layer) return done();
    // Shared by the notification and the time limit below. Counted twice, one icon would bring
    // `done` before the others have landed.
    const auto land = base::once([layer, done = std::move(done)] {
        removeSoon(layer);
        done();
    });
    layer->registerOnNotify([land](const vornutils::QuiverNotifyData& data) {
        if (data.name == "结算奖励物飞行动画播放完毕") land();
    });
    container->addChild(layer);
    layer->runAction(engine::Sequence::create(engine::Delay::create(5), engine::Call::create(land)));

    const engine::Vec2 start = worldPlace(*from), end = worldPlace(*to);
    refresh(layer->getQuiverVornManager(), {{"P-奖励图集", icon.atlas},
                                            {"P-奖励图片", icon.image},
                                            {"P-飞行起点_X", toText(start.x)},
                                            {"P-飞行起点_Y", toText(start.y)},
                                            {"P-飞行终点_X", toText(end.x)},
                                            {"P-飞行终点_Y", toText(end.y)},
                                            {"P-出现节点_X", toText(start.x)},
                                            {"P-出现节点_Y", toText(start.y)}});
}

}  // namespace Vellora
