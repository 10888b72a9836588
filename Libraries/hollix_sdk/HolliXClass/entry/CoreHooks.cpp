/*
 * Fills hollix::coreHooks with functions of the ad and statistics classes while static objects are
 * being set up, so code that calls the hooks needn't include those classes. The lambdas look up
 * their singletons only when called, so installing them creates none.
 */
#include "hollix_sdk/HolliXClass/tools/CoreHooks.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdConditionGameResume.h"
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"

namespace {

// The constant exists to run this lambda at load. Static objects in other source files can't rely
// on the hooks, since the order between files isn't fixed.
[[maybe_unused]] const bool installed = [] {
    hollix::coreHooks = {
        .isAdShowing = [] { return ad::AdUtils::shared()->getAdShowing(); },
        .leavesForOwnPage = [] { ad::AdConditionGameResume::shared()->pauseBySDK(); },
        .adConfigFileName = ad::AdConfig::getAdConfigFileName,
        .checkAdConfigPackageName = ad::AdConfig::checkAdConfigPackageName,
        .curEnterLevelTimeSec = [] { return HollixLevelStatistics::getInstance()->getCurEnterLevelTimeSec(); },
        .setRetainedSpare = [](int index, int value) { HollixRetained::getInstance()->setIntSpare(index, value); },
        .setRetainedLevelType = [](int type) { HollixRetained::getInstance()->setLevelType(type); },
        .resetRetainedSendDay = [] { HollixRetained::getInstance()->resetSendDay(); },
        .sendRetained = [] { HollixRetained::getInstance()->handSendRequest(); },
    };
    return true;
}();

}  // namespace
