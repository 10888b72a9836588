/*
 * Shows a countdown scene on a parent and fits its two frames to an area. The frames are bound by
 * notification, perhaps after the size was set, so the size is kept and applied on both occasions.
 * Vanishing ends when the scene reports it or after two seconds, whichever is first.
 */
#include "deruvo/views/hud/TimeChallengeView.h"

#include "engine/scheduler/Scheduler.h"
#include "engine/sprites/NineSliceSprite.h"

namespace Vellora {

namespace {

constexpr float ZoneSide = 165;  ///< Of frames that are stretched. Those in nine pieces take the size as it is.

}  // namespace

TimeChallengeView* TimeChallengeView::create() {
    return engine::create<TimeChallengeView>();
}

void TimeChallengeView::start(engine::Node* parent, int totalSeconds, int hintSeconds) {
    // A restart drops a callback that still waits, without calling it.
    removeView();
    const auto onNotify = [this](const auto& data) { handleNotify(data); };
    _layer.open("Lirasto_棋盘模块_限时挑战分区.drovik", parent, 200, onNotify, nullptr,
                {{"P-倒计时", std::to_string(totalSeconds)}, {"P-提示时间", std::to_string(hintSeconds)}});
}

void TimeChallengeView::setPosition(engine::Vec2 position) {
    if (_layer.isOpen()) _layer.getLayer()->setPosition(position);
}

void TimeChallengeView::setAreaSize(float width, float height) {
    _zoneSize = {width, height};
    applyZoneScale(_yellowZoneNode.get());
    applyZoneScale(_scarletZoneNode.get());
}

void TimeChallengeView::applyZoneScale(engine::Node* zone) const {
    // The cast gives null for a null zone as well, hence the second check. A stretched frame gets
    // a factor: an area 330 wide makes it 2.
    if (auto* frame = dynamic_cast<engine::NineSliceSprite*>(zone))
        frame->setPreferredSize(_zoneSize);
    else if (zone)
        zone->setScale(_zoneSize.width / ZoneSide, _zoneSize.height / ZoneSide);
}

void TimeChallengeView::updateCountdown(float seconds) {
    // Fractions are cut off, so 9.8 shows 9, and a time below zero shows 0.
    refresh(_layer.getScene(), {{"P-倒计时", std::to_string(std::max(int(seconds), 0))}});
}

void TimeChallengeView::handleNotify(const vornutils::QuiverNotifyData& data) {
    if (data.name == "消失动画播完" && _onDisappear) {
        // In the next frame, since the handler may remove the scene that speaks.
        engine::Scheduler::get().scheduleOnce(
            [this](float) {
                // Emptied before the call, so the callback runs once and may itself set a new one
                // through `playDisappear`.
                if (const auto done = std::exchange(_onDisappear, nullptr)) done();
            },
            this, "disappeared", 0);
    }
    if (data.name != "绑定节点" || !data.node) return;
    if (data.param != "限时分区黄" && data.param != "限时分区红") return;
    (data.param == "限时分区黄" ? _yellowZoneNode : _scarletZoneNode) = data.node;
    applyZoneScale(data.node);
}

void TimeChallengeView::playDisappear(std::function<void()> done) {
    if (!_layer.isOpen()) {
        if (done) done();
        return;
    }
    _onDisappear = std::move(done);
    // The way out if the scene never reports its end.
    engine::Scheduler::get().scheduleOnce(
        [this](float) {
            if (const auto late = std::exchange(_onDisappear, nullptr)) late();
        },
        this, "disappeared", 2);
    runFunction(_layer.getScene(), "限时消失");
}

void TimeChallengeView::removeView() {
    // The waiting jobs hold a bare `this`; the destructor relies on their being cancelled here.
    engine::Scheduler::get().unscheduleAll(this);
    _onDisappear = nullptr;
    _layer.close();
}

}  // namespace Vellora
