/*
 * Adds short-lived scenes to the page and sends them from one place to another. Places come in
 * world coordinates and are converted to the page's own when a scene is added. Some continuations
 * run on the page's timers, others when the scene tells its end.
 */
#include "ActivityLib/MocoFortune/MocoFlights.h"

#include "ActivityLib/Rewards/Flights.h"
#include "vorn_utils/QCore/Draws.h"

namespace actlib {

using engine::Vec2;

namespace {

// Shifts a place by up to 25 each way, so that bones don't all take the same path.
Vec2 near(Vec2 place) {
    return place + Vec2{float(25 - vornutils::randomInt(0, 50)), float(25 - vornutils::randomInt(0, 50))};
}

}  // namespace

Page* MocoFlights::add(std::string_view key, Vec2 place, int z, const std::string& end, Continuation ended) const {
    return addFlier(_conf->getPageResName(key), _page, _page->convertToNodeSpace(place), z, end, std::move(ended));
}

void MocoFlights::flyBone(Vec2 from, Vec2 to, Continuation landed) const {
    // Set on the page and before the null check, so `landed` comes even when the bone's scene is
    // missing.
    after(0.8f, _page, std::move(landed));
    Page* bone = add("boneCollectAnim", near(from), 1001, "");
    if (!bone) return;
    after(0.3f, bone, [=] { SceneHandle(bone).setWay(near(from), to).play("骨头飞行"); });
    after(0.8f, bone, [bone] { bone->removeFromParent(); });
}

void MocoFlights::flyFreeSpins(Vec2 from, Vec2 to) const {
    SceneHandle(add("freeRewardAnim", from, 1003, "播放完成")).setWay(from, to).play("收集动画");
}

void MocoFlights::flyTokens(int count, const Way& way, Continuation landed) const {
    constexpr float ShowSeconds = 1.33f;
    const SceneHandle tokens = add("dogCoinCollectAnim", way.from, 1000, "获得动画完成");
    tokens.set("P-rewardCnt", count).setWay(way.from, way.via).play("播放展示动画");
    // The tokens stand for 1.33 s and then fly; `landed` follows half a second later, at 1.83 s.
    after(ShowSeconds, _page, [=] { tokens.setWay(way.via, way.to).play("播放收集动画"); });
    after(ShowSeconds + 0.5f, _page, std::move(landed));
}

void MocoFlights::showCoins(int count, Vec2 place, Continuation done) const {
    // If the animation doesn't start, its end is never told, so `done` has to run from here.
    if (!SceneHandle(add("coinRewardAnim", place, 1003, "播放完成", done)).set("P-数量", count).play("初始化"))
        run(done);
}

void MocoFlights::showItem(const std::string& name, const std::string& count, Vec2 place) const {
    showWonItem(*_conf, _page, _page->convertToNodeSpace(place), name, count);
}

}  // namespace actlib
