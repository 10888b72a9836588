#pragma once

#include <map>
#include <set>
#include <string>

#include "json/Value.h"

namespace ad::event {

inline constexpr char RulesFile[] = "ad_worth_event.json";

/// When an event is looked at. `update` is every tick.
enum class AWESendingTime : int { update, dayFirstLogin, gameStart, interShow, interShouldShow, adShow };

// ---- Days

/// Midnights of UTC since the first launch, from 0; periods of 24 hours since then, from 1; midnights since the
/// install.
enum class TimeType : int { UTC, LOCAL, UTC_INSTALL };

int getUserDays(TimeType type);
int todayPlayMinutes(TimeType type);
int totalLogInDays(TimeType type);
/// Whether the launch before this one was on another day of UTC.
bool isNewLoginDay();

/// By which days each worth key is weighted.
inline std::map<int, TimeType> weightedWorthTimeType;

// ---- What the events that are being built have taken. Empty between loads.

inline std::set<int> kEventNumSet, kFacebookEvents;
inline std::set<std::string> kFirebaseEvents;
inline std::set<int> kConditionTimeKey, kConditionWorthKey, kSendPlatformTimeKey, kSendPlatformWorthKey;

/// Takes a key. When it was taken before, that is reported, and the answer is true.
template <class Key>
bool _checkKeyisExist(std::set<Key>& taken, const Key& key);

/// Loads the stamps and the worth of the keys that were taken, and empties the registries.
void loadRegisteredKeys();
void emptyRegistries();

}  // namespace ad::event
