/*
 * Runs the loading cycles of one ad format, from the checks before a cycle to the auction after
 * it. preloadAllAd asks the rules and the network, and _preloadAll then counts the cycle, starts
 * the pools and asks the bidders for prices. From there the callbacks lead on: the pool that
 * finishes last triggers the reports, and a bidder's answer leads to the auction once no price is
 * awaited. create sets the format and init the pools, bidders and auction that all of this shares,
 * so both come before the first cycle.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderAdmob.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderTemp.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/PerFormat.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using engine::Scheduler;

namespace {

/// The first cycle and the retry share it, so only one of them waits at a time.
constexpr char LaterKey[] = "ad_net_err_repreload";
constexpr float FirstDelay = 5, OfflineDelay = 180;

PerFormat<AdPreloader> preloaders;

// A type other than the two named here gets the plain preloader.
AdPreloader* makePreloader(int type) {
    if (type == AdUtils::Serial) return new (std::nothrow) AdPreloaderTemp;
    if (type == AdUtils::ParallelAndAuctionByAdmob) return new (std::nothrow) AdPreloaderAdmob;
    return new (std::nothrow) AdPreloader;
}

bool hasBidder(const AdBidders& bidders, auto isWanted) {
    return std::ranges::any_of(bidders,
                               [&](const auto& network) { return std::ranges::any_of(network.second, isWanted); });
}

}  // namespace

AdPreloader* AdPreloader::create(AdShowType format) {
    if (!preloaders.isKnown(format)) return nullptr;
    AdPreloader* preloader = preloaders.enter(format, makePreloader(AdUtils::shared()->getAdPreloaderType()));
    // Has to be set before init, which builds the key of the saved count from it.
    if (preloader) preloader->_showType = format;
    return preloader;
}

AdPreloader* AdPreloader::shared(AdShowType format) {
    return preloaders.get(format);
}

AdPreloader::~AdPreloader() {
    Scheduler::get().unscheduleAll(this);
}

AdPreloader* AdPreloader::init(AdAuction* auction, const AdPools& pools, const AdBidders& bidders) {
    _auction = auction;
    _pools = pools;
    _biddersByPlatform = bidders;
    // The count of cycles goes on from the saved value; the one for this launch starts at 0.
    _preloadIdx = engine::Settings::get().getInt(getIndexKey());
    return this;
}

// ---- A cycle

void AdPreloader::firstPreloadAllPool() {
    Scheduler::get().scheduleOnce([this](float) { preloadAllAd(); }, this, LaterKey, FirstDelay);
}

void AdPreloader::preloadAllAd() {
    // Counted before the checks, so a call that a rule stops or that finds no network is included.
    HollixUserData::getInstance()->incrementLaunchAdRequestCount(int(_showType));
    if (AdRule::getInstance()->stopPreload(_showType, AdType::AdType_Unknown, "")) return;
    if (HollixPlatform::isNetworkAvailable()) return _preloadAll();
    // While a delayed cycle waits, further calls neither add another nor restart its wait.
    if (!Scheduler::get().isScheduled(this, LaterKey))
        Scheduler::get().scheduleOnce([this](float) { _preloadAll(); }, this, LaterKey, OfflineDelay);
}

void AdPreloader::_preloadAll() {
    _updatePreloadIdx();
    _sendRequestStart();
    // If "admob" is among the bidders, its pool is held back here and starts only when its price
    // request fails.
    preloadPools(!_isHasAdmobBid());
    if (!_biddersByPlatform.empty()) _requestPriceAll();
}

void AdPreloader::_cbPoolPreloadFinished(AdPool*, const engine::Vector<AdAdapter>&) {
    // With three pools running, the first two to finish find another one busy and stop here; the
    // third gets through.
    if (reportFinishedPools()) _auction->onAdPoolPreloadFinish();
}

void AdPreloader::_cbBidderRequestFinished(AdBidder* bidder) {
    if (bidder->getPlatform() == Admob) {
        // A price from "admob" takes the units of its pool out of service, and a failed request
        // starts that pool instead.
        if (bidder->_state != AdBidderState::REQUEST_PRICE_ERROR)
            _setAdmobPoolUnavailable();
        else if (_pools.contains(Admob) && _pools.at(Admob)->_preloader)
            return _preloadPool(Admob);
    }
    _prepareAuction();
}

void AdPreloader::_prepareAuction() const {
    // Bidders answer one by one, and each answer may lead here. While another bidder is still
    // being asked, nothing happens; the answer that finds none waiting starts the auction.
    if (isPriceOwed()) return;
    _sendRequestTime("bid_request");
    _auction->doAuction();
}

// ---- The count of cycles

std::string AdPreloader::getIndexKey() const {
    // Format 3 gives "3_HollixAdPreloadIdx", which keeps the counts of the formats apart.
    return base::format("%d_%s", int(_showType), "HollixAdPreloadIdx");
}

void AdPreloader::_updatePreloadIdx() {
    _preloadIdx = base::addClamped(_preloadIdx, 1);
    ++_sessionPreloadIdx;
    // Saved in each cycle, so the count survives a restart at any point.
    engine::Settings::get().set(getIndexKey(), _preloadIdx);
}

std::string AdPreloader::getOtherIdx() const {
    return base::format("%d_%d_%d", _preloadIdx, _sessionPreloadIdx, StrategyConfigUtils::getInstance()->_sessionNum);
}

// ---- Pools

bool AdPreloader::preloadPools(bool withAdmob) {
    bool hasPool = false;
    for (const auto& [name, pool] : _pools) {
        // _preloadPool uses the pool's preloader without a check, so a pool that has none must be
        // skipped here.
        if (!pool->_preloader || (name == Admob && !withAdmob)) continue;
        hasPool = true;
        _poolPreloadStartTime = int(HollixTool::getCurTimeSec());
        _preloadPool(name);
    }
    return hasPool;
}

void AdPreloader::_preloadPool(const std::string& name) {
    if (!_pools.contains(name)) return HXASSERT(false, "没有对应的pool！");
    AdPool* pool = _pools.at(name).get();
    const AdPoolPreloader::Timing timing = pool->_preloader->getPreloadTiming();
    if (timing == AdPoolPreloader::Manual) return;
    if (timing == AdPoolPreloader::AdmobSpecialBind && !AdConfig::_useSpecialBind) return;

    // Units that got their adapter since the last update must be among the entries before the best
    // price is read for start below.
    _auction->updateAllBiddables();
    const auto finished = [this, pool](const auto& loaded) { _cbPoolPreloadFinished(pool, loaded); };
    pool->_preloader->start(getNowMaxPriceAd().first, finished, nullptr);
}

bool AdPreloader::isPoolPreloadFinished(const std::string& name) const {
    return !_pools.contains(name) || !_pools.at(name)->isPreloading();
}

bool AdPreloader::_isAllPoolPreloadFinish() const {
    // A pool without a preloader counts as finished, so it cannot hold up the reports.
    return std::ranges::none_of(_pools, [](const auto& named) { return named.second->isPreloading(); });
}

bool AdPreloader::reportFinishedPools() const {
    if (!_isAllPoolPreloadFinish()) return false;
    _sendRequestEnd();
    _sendRequestTime("pool");
    _sendCurrentPoolInfo();
    return true;
}

void AdPreloader::_setAdmobPoolUnavailable() {
    if (_pools.contains(Admob)) _pools.at(Admob)->resestAdapterState();
}

// ---- Bidders

void AdPreloader::_requestPriceAll() {
    // If no bidder can be asked, no answer would come to start the auction, so it is held at once
    // with the entries there are.
    if (_isBiddersAllCantRequest()) return _auction->doAuction();
    _priceRequestStartTime = int(HollixTool::getCurTimeSec());
    for (const auto& [network, bidders] : _biddersByPlatform)
        for (const auto& bidder : bidders) {
            const AdAdapter& unit = *bidder->_adapter;
            // preloadAllAd asked the rules about the format as a whole; this asks about the single
            // unit, so one bidder can be left out while others go on.
            if (!AdRule::getInstance()->stopPreload(bidder->getAdShowType(), unit._adType, unit._adKey))
                _requestPrice(bidder.get());
        }
}

void AdPreloader::_requestPrice(AdBidder* bidder) {
    // Such a bidder is not asked, so no callback comes from it and its state stays as it is.
    if (bidder->_state == AdBidderState::HANG_UP) return;
    bidder->requestPrice([this, bidder] { _cbBidderRequestFinished(bidder); });
}

bool AdPreloader::_isBiddersAllCantRequest() const {
    // An empty map gives true as well.
    return !hasBidder(_biddersByPlatform, [](const auto& bidder) { return bidder->isCanRequestPrice(); });
}

bool AdPreloader::_isMapBiddersHaveOneInState(AdBidderState state) const {
    return hasBidder(_biddersByPlatform, [=](const auto& bidder) { return bidder->_state == state; });
}

// ---- Prices

std::pair<float, std::string> AdPreloader::getNowMaxPriceAd() {
    return _auction->getCurrentMaxLoadedAdPrice(_isHasAdmobBid());
}

float AdPreloader::getNowMaxPriceAdWithPlatform(const std::string& platform) {
    // Answers 0 before init has set the auction, whereas getNowMaxPriceAd needs it to be there.
    return _auction ? _auction->getCurrentMaxReadyPriceWithPlatform(platform) : 0;
}

}  // namespace ad
