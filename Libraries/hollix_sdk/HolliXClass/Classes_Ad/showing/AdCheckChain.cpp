/*
 * Turns a page's "ctrl" into checkers, each holding one number, and later tests them together.
 * Level and day are checked only where "ctrl" names them, while an interstitial page gets both gap
 * checkers in any case.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdCheckChain.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

namespace {

template <class Checker>
AdChecker* makeChecker(const json::Value& ctrl, const char* key, int otherwise = 0) {
    // Presence decides, not the value: a given 0 stays 0 and does not fall back to the default.
    return engine::create<Checker>(&Checker::init, ctrl.has(key) ? ctrl[key].asInt() : otherwise);
}

}  // namespace

AdCheckChain* AdCheckChain::create() {
    auto* chain = new AdCheckChain;
    chain->autorelease();
    return chain;
}

void AdCheckChain::initForBannerPage(const json::Value& ctrl) {
    _initLevelChecker(ctrl);
    _initDayChecker(ctrl);
}

void AdCheckChain::initForIntersitialPage(const json::Value& ctrl) {
    initForBannerPage(ctrl);
    addChecker(makeChecker<AdInterstitialShowGapChecker>(ctrl, "msg", AdUtils::shared()->_showGap));
    addChecker(makeChecker<AdAnyAdShowGapChecker>(ctrl, "msg_adAnyBlockGap", AdUtils::shared()->_adAnyBlockGap));
}

void AdCheckChain::_initLevelChecker(const json::Value& ctrl) {
    if (ctrl.has("level")) addChecker(makeChecker<AdLevelChecker>(ctrl, "level"));
}

void AdCheckChain::_initDayChecker(const json::Value& ctrl) {
    if (ctrl.has("d")) addChecker(makeChecker<AdLaunchDayChecker>(ctrl, "d"));
}

void AdCheckChain::addChecker(AdChecker* checker) {
    HXASSERT(checker, "不能为空");
    // A null is kept out because check() calls each entry without testing it.
    if (checker) _checkers.push_back(checker);
}

bool AdCheckChain::check() {
    // Stops at the first condition that fails. A chain without checkers lets the ad through.
    return std::ranges::all_of(_checkers, [](const auto& checker) { return checker->check(); });
}

}  // namespace ad
