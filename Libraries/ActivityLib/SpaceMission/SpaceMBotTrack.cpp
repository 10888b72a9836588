/*
 * Shows one racer's rocket on its track, at a height that stands for a count. doOwnInit places the
 * rocket by the count displayed so far and works out where the current score lies. updateProgress
 * then flies it there while the scoreboard counts along. Clicks on the reward or badge arrive
 * through hear, as do the nodes that the scene binds.
 */
#include "ActivityLib/SpaceMission/SpaceMBotTrack.h"

#include "ActivityLib/Base/ALBaseDetailPage.h"
#include "ActivityLib/Rewards/Flights.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"

namespace actlib {

using namespace engine;

SpaceMBotTrack* SpaceMBotTrack::create(drovik::QuiverVornManager* manager) {
    auto* track = new SpaceMBotTrack;
    track->init(manager);
    return track;
}

void SpaceMBotTrack::doOwnInit() {
    _stage = runtime->stage();
    _finish = runtime->finishCount();
    // Listening comes before the first play, and placeRocket after it, because the scene binds the
    // rocket and target through hear.
    listen();
    play("本地初始化");
    placeRocket();

    ALBaseDelegate& game = *runtime->delegate;
    set("P-当前阶段", _stage);
    set("P-玩家名字", racer.name);
    set("P-玩家进度", displayed);
    set("P-头像png", game.getPictureName(racer.pictureId));
    set("P-头像plist", game.getPicturesPlist(0));
    set("P-头像大小", game.getUserPictureSize());
    set("P-玩家排名", leads ? "1" : "2");
    set("P-是否是当前玩家", yesOrNo(racer.isMe));
    set("P-已获得奖励", yesOrNo(hasArrived()));
    play("刷新");
    showCount(displayed);
}

void SpaceMBotTrack::hear(const QuiverNotifyData& told) {
    if (!told.node) return;
    if (told.name == "绑定火箭") _rocket = told.node;
    if (told.name == "绑定计分板") _scoreboard = told.node;
    if (told.name == "绑定阶段数字") _number = told.node;
    if (told.name == "用户点击奖励") rewardClicked(told.node);
    if (told.name == "用户点击徽章") showRewardHint(told.node);
    if (told.name == "绑定目标节点") {
        _target = told.node;
        // Keeps the target's x and moves it to the height of topPosition, converted to its
        // parent's space.
        _target->setPosition({_target->getPosition().x, _target->getParent()->convertToNodeSpace(topPosition).y});
    }
}

// ---- The rocket

void SpaceMBotTrack::placeRocket() {
    if (!_rocket || !_target) return;
    // Reads the rocket's present place as its pad, so this must run while the rocket still stands
    // there. A second call would measure from the moved rocket.
    const Vec2 pad = _rocket->getPosition();
    // With the pad at 100, the target at 650 and 10 to finish, a step is (650 - 100 - 50) / 10 =
    // 50. A count of 4 then stands at 300. A finished rocket goes further: 1100 if it was
    // displayed as finished, 800 as the goal of a flight.
    const float step = (_target->getPositionIn(_rocket->getParent()).y - pad.y - 50) / float(_finish);
    const auto placeOf = [&](int count, float beyond) {
        return pad + Vec2(0, step * float(count) + (count >= _finish ? beyond : 0));
    };
    _rocket->setPosition(placeOf(displayed, 500));
    _targetPoint = placeOf(racer.score, 200);
}

void SpaceMBotTrack::showCount(int count) {
    if (_scoreboard) _scoreboard->setVisible(count > 0);
    if (count > 0) showText(_number.get(), std::to_string(count));
}

void SpaceMBotTrack::countTo(int count, float seconds) {
    // From 2 to 5 it shows 2, 3, 4 and 5, a third of the seconds apart. Equal counts would divide
    // by zero; updateProgress returns before that.
    const int steps = std::abs(count - displayed), direction = count > displayed ? 1 : -1;
    for (int i = 0; i <= steps; ++i)
        after(seconds * float(i + 1) / float(steps), _rocket.get(),
              guarded(this, [this, shown = displayed + i * direction] { showCount(shown); }));
}

void SpaceMBotTrack::updateProgress() {
    if (racer.score == displayed) return;
    if (_rocket && _target) {
        const bool forward = racer.score > displayed, finishes = racer.score >= _finish;
        const float seconds = flightSeconds(_rocket->getPosition(), _targetPoint, 0.15f);
        _rocket->runAction(
            Ease::create(MoveTo::create(seconds, _targetPoint), finishes ? Curve::RateIn : Curve::RateInOut, 1.8f));
        after(seconds, _rocket.get(), guarded(this, [=, this] { play(forward ? "停止前进" : "停止后退"); }));
        // The reward's animation starts at 80% of the flight, and only for a leader who finishes.
        if (finishes && leads) after(0.8f * seconds, _rocket.get(), guarded(this, [this] { play("获得奖励"); }));
        countTo(racer.score, 0.8f * seconds);
        play(forward ? "开始前进" : "开始后退");
    }
    // Set last, because countTo starts from the old value. It is set without a rocket too, so the
    // same score isn't handled twice.
    displayed = racer.score;
}

// ---- The reward's bubble

void SpaceMBotTrack::rewardClicked(Node* button) {
    // On the player's own track the click leaves the detail page; on another's it opens the hint.
    if (!racer.isMe) return showRewardHint(button);
    if (runtime->detailPage) runtime->detailPage->quit();
}

void SpaceMBotTrack::showRewardHint(Node* anchor) {
    // A second click closes the open bubble instead of adding another.
    if (_tip) return hideHint();
    const RewardList content = runtime->stages().getRewardAtStage(_stage).content;
    if (content.empty() || !runtime->detailPage) return;
    _tip = CtlTip::showBubble(runtime->conf->withPictures(content), "", anchor, TipPos::OnScreen, 30,
                              runtime->detailPage->layer.get());
}

void SpaceMBotTrack::hideHint() {
    // Cleared before it disappears, so that the next click opens a new bubble.
    if (const auto tip = std::exchange(_tip, nullptr)) tip->disappear(false);
}

}  // namespace actlib
