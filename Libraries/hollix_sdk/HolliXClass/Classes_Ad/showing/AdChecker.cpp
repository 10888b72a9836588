/*
 * Compares the player's level, the days since the first launch or the time since an ad with the
 * least value required.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/showing/AdChecker.h"

#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

bool AdLevelChecker::check() {
    return HollixFile::getInstance()->getMaxLevel() >= _least;
}

bool AdLaunchDayChecker::check() {
    return HollixTool::getIntervalDayForFirstLaunch() >= _least;
}

bool AdShowGapChecker::check() {
    const auto passed = AdGlobalData::millisecondsSince(AdGlobalData::getInstance()->*_lastShow);
    // Without a passed time the condition holds. Widening comes first: 3,000,000 s times 1000
    // would overflow an int.
    return !passed || *passed >= int64_t(_least) * 1000;
}

}  // namespace ad
