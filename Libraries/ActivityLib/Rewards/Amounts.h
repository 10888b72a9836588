#pragma once

#include <string>
#include <string_view>

#include "ActivityLib/Rewards/RewardItem.h"

/// The amounts of rewards, which are texts: "5", "90m", "1d2h".
namespace actlib {

bool isDuration(std::string_view amount);
/// 0 for a plain number.
int minutesOf(std::string_view amount);
/// Such as "1d2h5m"; "" for none.
std::string writeMinutes(int minutes);

/// Of two numbers, or two durations.
std::string addAmounts(std::string_view a, std::string_view b);
/// As a player reads it: "90m" becomes "1h30m".
std::string shownAmount(const std::string& amount);

/// Adds to the entry of the same name and kind, or else appends.
void addReward(RewardList& list, const std::string& name, const std::string& amount);

/// As lists are stored: "coin:20,life:1h".
std::string writeRewards(const RewardList& list);
RewardList readRewards(std::string_view text);

}  // namespace actlib
