/*
 * Builds the flights of reward icons and shows a single won item in a scene of its own.
 */
#include "ActivityLib/Rewards/Flights.h"

#include "ActivityLib/Base/pages/SceneHandle.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"

namespace actlib {

using namespace engine;

float flightSeconds(Vec2 from, Vec2 to, float pace) {
    // 300 units at a pace of 0.15 take 0.45 seconds.
    return from.distance(to) / 100 * pace;
}

IntervalAction* pullBackFlight(Vec2 from, Vec2 to, float pace) {
    // Both control points lie 80 units behind the start: from (0, 0) to (100, 0) that is (-80, 0).
    // The time comes from the straight distance, not from the longer curve.
    const Vec2 behind = from + (from - to).normalized() * 80;
    return Ease::create(BezierTo::create(flightSeconds(from, to, pace), {to, 2, {behind, behind}}), Curve::RateIn,
                        1.8f);
}

void showWonItem(const ALBaseConf& conf, Node* parent, Vec2 place, const std::string& name, const std::string& count) {
    SceneHandle(addFlier(conf.getPageResName("rewardCollectAnim"), parent, place, 1000, "获得动画完成"))
        .set("P-rewardCnt", count)
        .set("P-pngName", conf.getRewardResPng(name))
        .set("P-pngPlist", conf.getRewardResPlist(name))
        .play("初始化");
}

}  // namespace actlib
