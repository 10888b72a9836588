/*
 * Answers the rules' questions about days and play time, and keeps the registries that show which
 * indexes, names and keys are taken during a load. Events take their keys while they are built;
 * loadRegisteredKeys then hands the time and worth keys to the data and empties the registries for
 * the next load.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/Definitions.h"

#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

int getUserDays(TimeType type) {
    switch (type) {
        case TimeType::UTC_INSTALL:
            return HollixTool::getIntervalDayForInstall();
        case TimeType::LOCAL:
            return HollixTool::getIntervalDayForFirstLaunch();
        default:
            return HollixTool::getIntervalDayForFirstLaunchUTC();
    }
}

int todayPlayMinutes(TimeType type) {
    // Whole minutes, rounded down: 119 seconds count as 1.
    if (type == TimeType::LOCAL) return gtuser2::GTUser::getInstance()->getTodayGameTime() / 60;
    return GameTimeDataMonitor::getInstance()->getTodayPlayTimeSecUTC() / 60;
}

int totalLogInDays(TimeType type) {
    // UTC_INSTALL is answered with the days of UTC.
    return GameTimeDataMonitor::getInstance()->getTotalLoginDays(type != TimeType::LOCAL);
}

bool isNewLoginDay() {
    return getUserDays(TimeType::UTC) != GameTimeDataMonitor::getInstance()->getLastLoginDay(true);
}

template <class Key>
bool _checkKeyisExist(std::set<Key>& taken, const Key& key) {
    if (taken.insert(key).second) return false;
    report(RepeatedKey, json::Value(key).toText());
    return true;
}

// The template's body is in this source file, so another key type needs its own line here, or its
// callers won't link.
template bool _checkKeyisExist(std::set<int>&, const int&);
template bool _checkKeyisExist(std::set<std::string>&, const std::string&);

void loadRegisteredKeys() {
    // A key may serve both a condition and a platform. Merging {2, 3} into {1, 2} gives {1, 2, 3}
    // and leaves the 2 behind, which emptyRegistries clears.
    kConditionTimeKey.merge(kSendPlatformTimeKey);
    kConditionWorthKey.merge(kSendPlatformWorthKey);
    data().initAllTimeKey(kConditionTimeKey);
    data().initAllWorthKey(kConditionWorthKey);
    emptyRegistries();
}

void emptyRegistries() {
    kFirebaseEvents.clear();
    for (std::set<int>* taken : {&kEventNumSet, &kFacebookEvents, &kConditionTimeKey, &kConditionWorthKey,
                                 &kSendPlatformTimeKey, &kSendPlatformWorthKey})
        taken->clear();
}

}  // namespace ad::event
