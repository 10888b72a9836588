/*
 * Pays out a list of rewards and keeps it in the settings until it is claimed. open stores the
 * list and ties this object to its page; acceptItems pays each item, strikes it off and starts its
 * flight. A counter of pending arrivals then decides when the page fades and the callback runs. If
 * no page can be shown, settle pays at once.
 */
#include "ActivityLib/Rewards/HandOut.h"

#include "ActivityLib/Base/ALBaseDelegate.h"
#include "ActivityLib/Rewards/Amounts.h"
#include "ActivityLib/Rewards/Flights.h"
#include "base/Numbers.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Instants.h"
#include "engine/files/Settings.h"
#include "engine/stage/Director.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

using namespace engine;

namespace {

/// The items of all hand-outs that wait for their claim.
constexpr char UnclaimedKey[] = "actlib.unclaimed";
constexpr float ItemGap = 0.2f, FadeSeconds = 0.2f, Pace = 0.13f;

RewardList unclaimed() {
    return readRewards(Settings::get().getText(UnclaimedKey));
}

void setUnclaimed(const RewardList& rewards) {
    Settings::get().set(UnclaimedKey, writeRewards(rewards));
    // Flushed at once, so that the stored list doesn't wait for a later save.
    Settings::get().flush();
}

void strikeOff(const std::string& name, const std::string& count) {
    RewardList rewards = unclaimed();
    // Strikes one matching entry only, since several hand-outs may have stored equal rewards.
    const auto found = std::ranges::find(rewards, std::pair(name, count));
    if (found == rewards.end()) return;
    rewards.erase(found);
    setUnclaimed(rewards);
}

}  // namespace

void HandOut::payWhatIsLeft(ALBaseDelegate& delegate) {
    // The loop runs over its own copy, so strikeOff can rewrite the stored list meanwhile. A stop
    // midway leaves the rest for the next start.
    for (const auto& [name, count] : unclaimed()) {
        delegate.giveRewardSilently(name, count);
        strikeOff(name, count);
    }
}

bool HandOut::open(const std::string& scene, const SetUp& setUp) {
    // Takes over the reference from new. When open returns, the page's attachment or the job from
    // settle must hold this, or it would be gone.
    const auto self = RefPtr<HandOut>::adopt(this);
    const auto hear = guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    if (!_items.empty() && _delegate) _layer = openPage(scene, hear);
    if (!_layer) {
        settle();
        return false;
    }
    // Appends to what is stored, because other hand-outs may still wait for their claim.
    RewardList rewards = unclaimed();
    for (const RewardItem& item : _items) rewards.emplace_back(item.name, item.count);
    setUnclaimed(rewards);

    _layer->setAttachment<HandOut>(this);
    if (setUp) setUp(_layer);
    return true;
}

/// Without a page. The job holds this for the rest of the frame.
void HandOut::settle() {
    _claimed = true;
    if (_delegate)
        for (const RewardItem& item : _items) _delegate->giveRewardSilently(item.name, item.count);
    Scheduler::get().runOnMainThread([self = RefPtr<HandOut>(this)] { runOnce(self->_finishedCallback); });
}

// ---- The claim

void HandOut::acceptItems() {
    // The page is checked first, so a call that comes before there is one doesn't use up the
    // claim.
    if (!_layer || std::exchange(_claimed, true)) return;
    // Three items make 4. The extra one is taken off after the loop, so the page can't start to
    // fade while items are still being claimed.
    _pending = int(_items.size()) + 1;  // some may arrive at once
    for (size_t i = 0; i < _items.size(); ++i) accept(i, ItemGap * float(i));
    someCollected();
}

void HandOut::accept(size_t index, float delay) {
    const RewardItem& item = _items[index];
    Node* icon = iconOf(index);
    if (item.isCoin()) {
        const Vec2 middle = Director::get().getVisibleSize().asPoint() / 2;
        const Vec2 from = icon ? icon->getPositionIn(nullptr) : middle;
        // Coins are handed over at once, whatever the delay, and start from the middle of the
        // screen if there is no icon.
        _delegate->giveReward2Coin(from, int(base::leadingInteger(item.count)),
                                   guarded(this, [this] { someCollected(); }));
        strikeOff(item.name, item.count);
        if (icon) coinsLeft(index);
        return;
    }
    // Paid and struck off before the flight, which is mere show: an item without icon or target
    // counts as arrived immediately.
    _delegate->giveReward(item.name, item.count);
    strikeOff(item.name, item.count);
    Node* target = icon ? _delegate->getNd4Reward(item.name) : nullptr;
    if (target)
        send(index, target, delay);
    else
        someCollected();
}

IntervalAction* HandOut::land(Node* icon, Node* target, const RewardItem& item, Arrival onArrive, bool doubled) {
    // The target may vanish during the flight, so it is held weakly; the item is captured as a
    // copy.
    const auto arrive = [=, this, goal = WeakPtr<Node>(target)] {
        if (doubled) playEffectScene("efx_双倍", "in", goal.get());
        if (onArrive) onArrive(item);
        icon->setVisible(false);
        someCollected();
    };
    return Sequence::create(pullBackFlight(icon->getPosition(), target->getPositionIn(icon->getParent()), Pace),
                            Call::create(Continuation(guarded(this, arrive))));
}

void HandOut::someCollected() {
    if (--_pending != 0) return;
    _layer->setCascadeOpacityEnabled(true);
    vornutils::iterateNode(_layer, [](Node* node) { node->setCascadeOpacityEnabled(true); });
    _layer->runAction(FadeOut::create(FadeSeconds));
    after(FadeSeconds, _layer, guarded(this, [this] { finish(); }));
}

void HandOut::finish() {
    // Keeps the page alive through the callback, which might remove it. Removing it can release
    // this object too, so no member is used afterwards.
    const RefPtr<Page> layer = _layer;
    runOnce(_finishedCallback);
    layer->removeFromParent();
}

}  // namespace actlib
