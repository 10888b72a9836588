/*
 * Ranks the bidders and pool units of one ad format by price, lets a winning bidder load its ad
 * and tells losing bidders which price beat them. doAuction adds new pool units to the map of
 * entries, ranks those that can take part and leaves the choice to decide. A winning bidder then
 * loads with this object as its listener, and onAdBidderPreloadFinish closes the auction; without
 * such a winner doAuction closes it itself. The auctioning flag stays set in between, which is why
 * a second auction is dropped. init has to supply the pools and bidders first, as the entries come
 * from them.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdAuction.h"

#include <algorithm>
#include <cmath>

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/PerFormat.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"

namespace ad {

using enum AdBidderState;

namespace {

PerFormat<AdAuction> auctions;

// A pool unit, or a bidder without a price in hand, is left alone. Going back to INIT uses the
// price up, so a second call for the same bidder does nothing.
void lose(const AdBiddable& entry, float winningPrice) {
    if (!entry._isBidder || entry._bidder->_state != PRICE_READY) return;
    entry._bidder->auctionLoss(winningPrice);
    entry._bidder->_state = INIT;
}

// A pool unit counts only when it is ready, a bidder already from the moment it has a price,
// through loading, until its ad is ready.
bool hasOrAwaitsAd(const AdBiddable& entry) {
    if (!entry._isBidder) return entry._adapter->isReady();
    const AdBidderState state = entry._bidder->_state;
    return state == PRICE_READY || state == PRELOADING_AD || state == AD_READY;
}

}  // namespace

AdAuction* AdAuction::create(AdShowType format) {
    return auctions.isKnown(format) ? auctions.enter(format, new (std::nothrow) AdAuction(format)) : nullptr;
}

AdAuction* AdAuction::shared(AdShowType format) {
    return auctions.get(format);
}

AdAuction* AdAuction::init(const AdPools& pools, const AdBidders& bidders) {
    _pools = pools;
    // Assignment by key: of two bidders with the same id, the later one stays.
    for (const auto& [network, ofNetwork] : bidders)
        for (const auto& bidder : ofNetwork) _biddables[bidder->_adapter->_adId] = AdBiddable(bidder.get());
    return this;
}

// ---- The auction

void AdAuction::doAuction() {
    if (std::exchange(_isAuctioning, true)) return;
    updateNewBiddables();
    std::vector<AdBiddable> ranking = getBeReadyBiddableVector();
    sortPrice(ranking);

    // Reset first, because an empty ranking skips decide and would otherwise report the success of
    // the previous auction.
    _lastAuctionSucceeded = false;
    const float winningPrice = ranking.empty() ? 0 : decide(ranking);
    // Starts at 1, as decide has already dealt with the front entry. The ranking holds copies, but
    // their bidder pointers lead to the real bidders, whose state changes.
    for (size_t place = 1; place < ranking.size(); ++place) lose(ranking[place], winningPrice);
    AdFlowLogHandle::share(_adShowType)->addAuctionResult(ranking);
    // Nothing is loading then, so no listener call would come to clear the flag, and later
    // auctions would be dropped.
    if (!_winnerBidder) onAdBidderPreloadFinish();
}

// With bidders at 2.5 and 1.8 and a floor of 2, the first wins, is told 1.8 as the runner-up's
// price, and the second loses to 2.5. With a floor of 3 both lose to 3. If a pool unit leads, no
// bidder loads and the answer is 0.
float AdAuction::decide(const std::vector<AdBiddable>& ranking) {
    const AdBiddable& best = ranking.front();
    event::AdWorthEventDataUtils::getInstance()->setMaxAdRequestEcpm(int(_adShowType), best.getLastPrice());
    const float floor = getBoundPrice(best), price = best.getRealPrice();
    _lastAuctionSucceeded = price >= floor;
    if (!best._isBidder) return 0;
    if (!_lastAuctionSucceeded) {
        lose(best, floor);
        return floor;
    }
    // Kept for onAdBidderPreloadFinish, which judges the auction by this bidder's state after
    // loading.
    _winnerBidder = best._bidder;
    _winnerBidder->auctionWin(ranking.size() > 1 ? ranking[1].getRealPrice() : 0);
    _winnerBidder->preloadAd(this);
    return price;
}

void AdAuction::onAdBidderPreloadFinish() {
    _isAuctioning = false;
    // Winning on price is not enough: the result of the load replaces what decide noted. Without a
    // winner, decide's verdict stands.
    if (const AdBidder* winner = std::exchange(_winnerBidder, nullptr))
        _lastAuctionSucceeded = winner->_state != PRELOAD_ERROR && winner->_state != HANG_UP;

    HollixUserData::setLastAdRequestStatus(int(_adShowType), _lastAuctionSucceeded);
    const float best = _lastAuctionSucceeded ? getCurrentMaxLoadedAdPrice(false).first : 0;
    // A price of 0 leaves the stored value of an earlier success as it is.
    if (best > 0) HollixUserData::setLastAdPreloadSuccessEcpm(int(_adShowType), best);
    onAdPoolPreloadFinish();
}

void AdAuction::onAdPoolPreloadFinish() {
    if (_adShowType == AdShowType::Banner) AdUtils::shared()->getBannerAdUtils()->onBannerAdReadyToShow();
}

// ---- The entries

void AdAuction::updateNewBiddables() {
    // try_emplace leaves existing entries untouched, so a bidder is not displaced by a pool unit
    // under the same key.
    for (const AdBiddable& unit : poolsToBiddables(_pools, false)) _biddables.try_emplace(unit._adapter->_adKey, unit);
}

std::vector<AdBiddable> AdAuction::getBeReadyBiddableVector() const {
    std::vector<AdBiddable> ready;
    for (const auto& [id, entry] : _biddables)
        if (entry.isCanAuction()) ready.push_back(entry);
    return ready;
}

std::pair<float, std::string> AdAuction::getCurrentMaxLoadedAdPrice(bool) const {
    std::pair<float, std::string> best;
    // The comparison is strict and starts from 0, so an entry priced at 0 is passed over, and the
    // first of equal prices stays.
    for (const AdBiddable& entry : getBeReadyBiddableVector())
        if (const float price = entry.getLastPrice(); price > best.first) best = {price, entry._adapter->_platform};
    return best;
}

float AdAuction::getCurrentMaxReadyPriceWithPlatform(const std::string& platform) const {
    float best = 0;
    for (const auto& [id, entry] : _biddables)
        if (entry._adapter->_platform == platform && hasOrAwaitsAd(entry)) best = std::max(best, entry.getLastPrice());
    return best;
}

bool AdAuction::haveAllExpired() const {
    std::vector<AdAdapter*> loaded;
    for (const auto& [id, entry] : _biddables)
        if (entry._adapter->isLoaded()) loaded.push_back(entry._adapter);
    // The check for an empty list matters: none_of is true for one, and having nothing loaded
    // would count as expired.
    return !loaded.empty() && std::ranges::none_of(loaded, &AdAdapter::isReady);
}

std::vector<std::string> AdAuction::getCurrentLoadedAdInfo() const {
    std::vector<std::string> loaded;
    for (const auto& [id, entry] : _biddables)
        if (entry.isCanShow())
            loaded.push_back(
                base::format("%d_%d", int(entry._adapter->_adType), AdWorthStatistic::getInstance()->getPriority(id)));
    return loaded;
}

std::vector<AdBiddable> AdAuction::poolsToBiddables(const AdPools& pools, bool readyOnly) {
    std::vector<AdBiddable> units;
    for (const auto& [name, pool] : pools)
        for (const std::string& id : pool->_adIds) {
            AdAdapter* unit = AdAdapterFactory::getInstance()->getAdapter(id);
            // An id without an adapter is left out for now; updateNewBiddables asks again before
            // each auction.
            if (unit && (!readyOnly || unit->isReady())) units.emplace_back(unit);
        }
    return units;
}

// ---- Prices

void AdAuction::sortPrice(std::vector<AdBiddable>& biddables) {
    // The ranking arrives in the order of the ids, so at equal prices the smaller id comes first.
    std::ranges::stable_sort(biddables, std::greater(), &AdBiddable::getAuctionPrice);
}

float AdAuction::getBoundPrice(const AdBiddable& biddable) {
    const AdAdapter& unit = *biddable._adapter;
    return AdRule::getInstance()->getBoundPrice(getAdShowTypeByAdType(unit._adType), unit._adType, unit._adId);
}

const std::vector<float> AdAuction::priceFloorVector = {
    0.03, 0.05, 0.09, 0.11, 0.14, 0.19,  0.24,  0.32,  0.41,  0.54,  0.7,   0.91,  1.18,  1.54,  2.0,  2.6,
    3.37, 4.39, 5.7,  7.41, 9.64, 12.53, 16.28, 21.17, 27.52, 35.78, 42.93, 51.52, 61.82, 74.19, 89.02};

float AdAuction::getStatisticPrice(float price) {
    // For 0.5 the distances to 0.41 and 0.54 are 0.09 and 0.04, which gives 0.54. Prices beyond
    // the ends get the end values: 0 gives 0.03, and 100 gives 89.02.
    return std::ranges::min(priceFloorVector, {}, [=](float floor) { return std::abs(floor - price); });
}

}  // namespace ad
