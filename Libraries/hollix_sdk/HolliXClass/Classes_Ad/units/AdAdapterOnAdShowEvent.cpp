/*
 * Turns a show and its price, which may come later, into one booking. A show opens a wait, and the
 * paid event or the timer, whichever is first, ends it and books. Shows for which no paid event is
 * expected are booked at once.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterOnAdShowEvent.h"

#include <utility>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

namespace ad {

namespace {

constexpr char Key[] = "paid event";
constexpr float Patience = 3, NoPrice = -1;

}  // namespace

AdAdapterOnAdShowEvent::AdAdapterOnAdShowEvent(std::string adKey, std::string adId, AdType type)
    : _adKey(std::move(adKey)), _adId(std::move(adId)), _adType(type) {}

AdAdapterOnAdShowEvent::~AdAdapterOnAdShowEvent() {
    engine::Scheduler::get().unscheduleAll(this);
}

void AdAdapterOnAdShowEvent::sdkCallbackOnAdShow() {
    // An earlier show may still wait. With shows at 0 s and 2 s, the first is booked here at 2 s
    // without a price, and the second waits until 5 s.
    _recordTheAdShow(NoPrice);
    _isWaiting = true;
    if (!isAdTypeAdmobAd(_adType) || !AdConfig::isAdmobMediation()) return _recordTheAdShow(NoPrice);
    engine::Scheduler::get().scheduleOnce([this](float dt) { onAdShowDelayRecordTimer(dt); }, this, Key, Patience);
}

void AdAdapterOnAdShowEvent::sdkCallbackOnAdmobPaidEvent(float price) {
    _recordTheAdShow(price);
}

void AdAdapterOnAdShowEvent::onAdShowDelayRecordTimer(float) {
    _recordTheAdShow(NoPrice);
}

void AdAdapterOnAdShowEvent::_recordTheAdShow(float price) {
    // Without a waiting show nothing is booked, so a price that comes at 4 s, after the timer, is
    // dropped.
    if (!std::exchange(_isWaiting, false)) return;
    engine::Scheduler::get().unschedule(this, Key);
    const std::string name = vornAnalytics::VornGoogleAnalytics::getInstance()->getAdTypeName(_adType);
    if (price > 0)
        AdWorthUtils::getInstance()->hasDisplayPlacementWithPrice(_adKey, _adType, name, price);
    else
        AdWorthUtils::getInstance()->hasDisplayPlacement(_adKey, _adType, name);
}

}  // namespace ad
