/*
 * Adds, formats and stores reward amounts, which stay texts throughout. Durations are turned into
 * whole minutes for the sum and written back as days, hours and minutes, while plain numbers are
 * summed as integers. Lists merge entry by entry through addReward.
 */
#include "ActivityLib/Rewards/Amounts.h"

#include "base/Numbers.h"
#include "vorn_utils/QCore/texts/Texts.h"
#include "vorn_utils/QCore/time/Durations.h"

namespace actlib {

namespace {

constexpr int Hour = 60, Day = 24 * Hour;

// A part of zero vanishes, so 60 minutes give "1h" and not "1h0m".
std::string part(int count, char unit) {
    return count > 0 ? std::to_string(count) + unit : "";
}

std::string hoursAndMinutes(int minutes) {
    return part(minutes / Hour, 'h') + part(minutes % Hour, 'm');
}

}  // namespace

bool isDuration(std::string_view amount) {
    return amount.find_first_of("dhm") != amount.npos;
}

int minutesOf(std::string_view amount) {
    return isDuration(amount) ? vornutils::parseStringAsTime(amount) / 60 : 0;
}

// 1565 minutes are 1 day and 125 minutes, hence "1d2h5m".
std::string writeMinutes(int minutes) {
    return part(minutes / Day, 'd') + hoursAndMinutes(minutes % Day);
}

// The first amount alone decides the kind. A plain number added to a duration would count as 0
// minutes, so callers compare the kinds first.
std::string addAmounts(std::string_view a, std::string_view b) {
    if (isDuration(a)) return writeMinutes(minutesOf(a) + minutesOf(b));
    return std::to_string(base::leadingInteger(a) + base::leadingInteger(b));
}

std::string shownAmount(const std::string& amount) {
    // Amounts with days or without minutes, such as "1d30m", "2h" or "5", are returned as they
    // are.
    const bool countsMinutes = amount.find('m') != amount.npos && amount.find('d') == amount.npos;
    return countsMinutes ? hoursAndMinutes(minutesOf(amount)) : amount;
}

void addReward(RewardList& list, const std::string& name, const std::string& amount) {
    for (auto& [itsName, itsAmount] : list) {
        if (itsName != name || isDuration(itsAmount) != isDuration(amount)) continue;
        itsAmount = addAmounts(itsAmount, amount);
        return;
    }
    list.emplace_back(name, amount);
}

std::string writeRewards(const RewardList& list) {
    std::string text;
    for (const auto& [name, amount] : list) text += (text.empty() ? "" : ",") + name + ":" + amount;
    return text;
}

RewardList readRewards(std::string_view text) {
    RewardList list = vornutils::parseAsPairStringList(text);
    std::erase_if(list, [](const auto& reward) { return reward.first.empty(); });
    return list;
}

}  // namespace actlib
