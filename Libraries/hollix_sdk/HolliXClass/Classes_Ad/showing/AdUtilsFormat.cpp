/*
 * Holds what the ad formats have in common: reading a section into pools, bidders and pages,
 * loading through the preloader, and reporting failures. readSection() makes the auction and the
 * preloader, so the methods that use them test for null and do nothing before it has run.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdUtilsFormat.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdUtilsReader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace ad {

void AdUtilsFormat::readSection(json::Value section) {
    // Emptied first, so that reading a second section does not add to the first.
    _pages.clear();
    _poolItems.clear();
    _pools.clear();
    _bidders.clear();

    AdUtilsReader reader(_format, std::move(section));
    reader.readPoolInfo(_poolItems, _pools);
    reader.readBiddersInfo(_bidders);
    // The pages come last, since they are given the pools and bidders read above.
    reader.readPageInfo(_pools, _bidders, _pages, _minPageLevel);

    // The auction is made before the preloader, which receives it, and loading starts only when
    // both exist.
    _auction = AdAuction::create(_format)->init(_pools, _bidders);
    _preloader = AdPreloader::create(_format)->init(_auction.get(), _pools, _bidders);
    _preloader->firstPreloadAllPool();
}

AdPage* AdUtilsFormat::findPage(const std::string& name, const char* mistake) const {
    if (const auto found = _pages.find(name); found != _pages.end()) return found->second.get();
    // Before a section has been read, a missing page is expected and not logged.
    if (_preloader) logMistake(mistake + (": " + name));
    return nullptr;
}

float AdUtilsFormat::getMaxReadyPrice(const std::string& name) const {
    const AdPage* page = findPage(name);
    return page ? page->getMaxPriceBiddable().getRealPrice() : 0;
}

// ---- Loading

void AdUtilsFormat::askForCycle() {
    if (_preloader) _preloader->preloadAllAd();
}

void AdUtilsFormat::preloadAllAdWithPageCheckFalse() {
    // Meant for players below the lowest level at which a page opens. With _minPageLevel 5, level
    // 4 loads here and level 5 returns.
    if (!_preloader || HollixFile::getInstance()->getMaxLevel() >= _minPageLevel) return;
    _preloader->preloadAllAd();
    _preloader->sendBeforeLevelEndAdRequest();
}

void AdUtilsFormat::reloadModel() {
    for (const auto& [name, pool] : _pools)
        if (pool->_preloader) pool->_preloader->getStrategy()->reloadModel();
}

void AdUtilsFormat::onPause() {
    if (_preloader) _preloader->sendOnPauseEvent();
}

void AdUtilsFormat::onResume() {
    // Coming back from a pause asks for loading only if the auction reports that all has expired.
    if (_auction && _auction->haveAllExpired()) askForCycle();
}

// ---- Showing

void AdUtilsFormat::countShow(const AdBiddable& shown) {
    // Counts the shows since each pool last had one. With counts 2, 0 and 1, a show from the first
    // pool gives 0, 1 and 2; a bidder's show gives 3, 1 and 2.
    for (const auto& [name, pool] : _pools)
        pool->_showCount = !shown._isBidder && name == shown._adapter->_platform ? 0 : pool->_showCount + 1;
}

void AdUtilsFormat::reportFailure(const std::string& reason) const {
    vornAnalytics::VornGoogleAnalytics::getInstance()->onAdShowFailed(_format, reason);
}

void AdUtilsFormat::reportNoAd() const {
    // Without a network the lack of an ad is put down to that, and not to the loading.
    reportFailure(HollixPlatform::isNetworkAvailable() ? "no_loaded" : "no_network");
}

bool AdUtilsFormat::isStoppedByShowRule() const {
    return AdRule::getInstance()->adShowTypeStopShow(_format);
}

bool AdUtilsFormat::isStoppedByPreloadRule() const {
    return AdRule::getInstance()->stopPreload(_format, AdType::AdType_Unknown, "");
}

}  // namespace ad
