/*
 * Turns the text entries of an event's file into rewards, strategies and durations. Lookups use a
 * section and a key, and a group such as a rank is put in front of the key with a colon.
 * `readReward` does the reading for ranks and other prizes, and `withPictures` adds what is needed
 * to show a list of them.
 */
#include "ActivityLib/Base/ALBaseConf.h"

#include "ActivityLib/Rewards/Amounts.h"
#include "base/Numbers.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "vorn_utils/QCore/texts/Texts.h"
#include "vorn_utils/QCore/time/Durations.h"

namespace actlib {

using vornutils::parseAsStringList;

void ALBaseConf::setDuration(std::string_view duration) {
    _durationOverride = vornutils::parseStringAsTime(duration);
}

int ALBaseConf::strategy(std::string_view kind) const {
    // The file names one strategy with its number. "byLv:5" gives 5 for "byLv" and 0 for "byMins";
    // an entry without a colon gives 0 for both.
    const auto parts = parseAsStringList(text("global", "resStrategy"), ":");
    return parts.size() > 1 && parts[0] == kind ? int(base::leadingInteger(parts[1])) : 0;
}

ALRewardItem ALBaseConf::getEntryRewards() const {
    const std::string& reward = text("global", "entryRewards");
    const auto parts = parseAsStringList(reward, ":");
    // Only a single reward is taken: "coin:100" becomes the name "coin" with the count "100",
    // while a list with commas yields an empty item.
    if (parts.size() < 2 || reward.find(',') != reward.npos) return {};
    return {parts[0], "", parts[1], {}};
}

ALRewardItem ALBaseConf::getRewardItemForRank(int rank) const {
    return readPrize("rank", std::to_string(rank));
}

ALRewardItem ALBaseConf::readPrize(std::string_view section, const std::string& group) const {
    const ALRewardItem prize = readReward(section, group, BoxBy::Style);
    // Without a name the whole item is dropped, also when a style or a count is there.
    return prize.name.empty() ? ALRewardItem() : prize;
}

ALRewardItem ALBaseConf::readReward(std::string_view section, const std::string& group, BoxBy box) const {
    // For rank 1 the keys are "1:reward", "1:reward_style" and so on.
    const auto value = [&](const char* key) { return text(section, group + ":" + key); };
    ALRewardItem item{value("reward"), value("reward_style"), value("reward_cnt"), {}};
    if ((box == BoxBy::Style ? item.style : item.name) == "box") item.content = readRewards(value("reward_content"));
    return item;
}

std::vector<RewardItem> ALBaseConf::withPictures(const RewardList& rewards) const {
    std::vector<RewardItem> items;
    for (const auto& [name, count] : rewards) {
        items.push_back({name, getRewardResPng(name), getRewardResPlist(name), count});
        // The sheet has to be loaded before a picture from it can be shown; a reward without one
        // is still listed.
        if (!items.back().plist.empty()) engine::SpriteFrameCache::get().addSheet(items.back().plist);
    }
    return items;
}

}  // namespace actlib
