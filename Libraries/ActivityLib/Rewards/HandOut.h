#pragma once

#include "ActivityLib/Base/pages/Pages.h"
#include "ActivityLib/Rewards/RewardItem.h"

namespace engine {
class IntervalAction;
}

namespace actlib {

class ALBaseDelegate;

/// A page that hands rewards to the player, exactly once: one claim pays them all, and then they fly.
///
/// From `open` to the claim the list lies in the stored settings, so a kill loses nothing. It always ends, also without
/// items, scene, slots or targets. It holds itself from `new` on; then its page holds it. A subclass brings the icons.
class HandOut : public engine::Ref {
public:
    using RewardItem = actlib::RewardItem;
    using SetUp = std::function<void(Page*)>;
    using Arrival = std::function<void(const RewardItem&)>;

    /// At the program's start: pays what hand-outs of an earlier one had left.
    static void payWhatIsLeft(ALBaseDelegate& delegate);

    void setDelegate(ALBaseDelegate* delegate) { _delegate = delegate; }
    /// Comes once, when the page has faded, and never inside the call that opens it.
    void setCBWhileFinished(Continuation callback) { _finishedCallback = std::move(callback); }

    virtual void onNotifyDevelopment(const QuiverNotifyData& told) = 0;
    /// The claim. Only the first counts.
    void acceptItems();
    /// One item has arrived.
    void someCollected();

protected:
    /// Shows the page for `_items` and calls `setUp`. False when there is nothing to show: all is paid then.
    bool open(const std::string& scene, const SetUp& setUp);

    /// What stands for an item on the page when it is claimed. May be null.
    virtual engine::Node* iconOf(size_t item) = 0;
    /// The coins of an item with an icon have left it.
    virtual void coinsLeft(size_t item) = 0;
    /// Sends an item with an icon on its way, which must end in `someCollected`: by `land`, for instance.
    virtual void send(size_t item, engine::Node* target, float delay) = 0;

    /// An icon's flight to a target and its arrival, which hides it. For the icon to run.
    engine::IntervalAction* land(engine::Node* icon, engine::Node* target, const RewardItem& item, Arrival onArrive,
                                 bool doubled);

    Page* _layer = nullptr;
    std::vector<RewardItem> _items;

private:
    void accept(size_t item, float delay);
    void settle();
    void finish();

    ALBaseDelegate* _delegate = nullptr;
    Continuation _finishedCallback;
    int _pending = 0;
    bool _claimed = false;
};

}  // namespace actlib
