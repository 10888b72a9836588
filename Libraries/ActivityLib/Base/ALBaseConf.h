#pragma once

#include "ActivityLib/Base/values/EventFile.h"
#include "ActivityLib/Rewards/RewardItem.h"

namespace actlib {

/// What the file of every event with cycles and rounds says. Events derive from it and add getters of their own.
class ALBaseConf : public EventFile {
public:
    using EventFile::EventFile;

    /// The key with which this event can't work, or "".
    virtual std::string findFault() const { return ""; }

    /// The level whose win opens the event.
    int getLvid2Activate() const { return number("global", "activeLv"); }
    /// What won levels yield for it.
    const std::string& getResName() const { return text("global", "res2collect"); }
    bool isDoubleEnabled() const { return flag("global", "doubleEnabled", true); }
    int getStagesCnt() const { return number("global", "stages"); }

    // ---- Cycles and rounds, in seconds

    /// The weekdays on which a cycle may open, between commas.
    const std::string& getTimeLimit() const { return text("global", "timeLimit"); }
    int getDurOfCycle() const { return duration("durationCycle"); }
    int getCooldownOfCycle() const { return seconds("global", "cooldownCycle"); }
    int getDurOfRound() const { return duration("durationRound"); }
    int getCooldownOfRound() const { return seconds("global", "cooldownRound"); }
    /// Takes the place of both durations, until it is set to "0".
    void setDuration(std::string_view duration);

    /// 0 or less for no limit.
    int getCntOfRoundsInCycle() const { return number("global", "roundsInCycle"); }
    bool endIfWin() const { return flag("global", "endIfWin"); }
    /// Whether a round's time counts from its own start, and not from the cycle's.
    bool roundWillResetTime() const { return flag("global", "roundResetTime", true); }
    bool needUserStart() const { return flag("global", "needUserStart"); }
    bool needPopupWhileStart() const { return flag("global", "popupWhileStart"); }

    // ---- Opponents

    /// The player included.
    int getPlayersCnt() const { return number("global", "playersCnt"); }
    int getResCollectedByLv() const { return strategy("byLv"); }
    int getResCollectedByMins() const { return strategy("byMins"); }
    bool alwaysShowMe() const { return flag("global", "alwaysShowMe"); }
    int getHeight4TopItemInList() const { return number("global", "topItemHeightInList"); }
    int getListItemHeight() const { return number("resources", "listItemHeight"); }
    std::string getRes4ListItem() const { return getPageResName("listItem"); }

    // ---- Scenes

    bool hasEntry() const { return !flag("global", "noEntry"); }
    const std::string& getPageResName(std::string_view page) const { return text("resources", page); }
    const std::string& getInfoPageResName() const { return getPageResName("infoPage"); }
    const std::string& getGuidePageResName() const { return getPageResName("guidePage"); }
    const std::string& getTokenAnimResName() const { return getPageResName("tokenAnim"); }
    const std::string& getAnim4EntryRewards() const { return getPageResName("entryRewardsAnim"); }

    // ---- Rewards

    ALRewardItem getEntryRewards() const;
    ALRewardItem getRewardItemForRank(int rank) const;

    /// What tells a box, whose "reward_content" counts, from other rewards.
    enum class BoxBy { Style, Name };
    /// The keys "reward", "reward_style", "reward_cnt" and "reward_content" of a group.
    ALRewardItem readReward(std::string_view section, const std::string& group, BoxBy box) const;
    /// The same for a rank or a stage: empty without the first key.
    ALRewardItem readPrize(std::string_view section, const std::string& group) const;

    const std::string& getRewardResPng(const std::string& item) const { return picture(item, ":sp"); }
    const std::string& getRewardResPlist(const std::string& item) const { return picture(item, ":plist"); }
    /// For a hand-out or a tip. Loads the sheets.
    std::vector<RewardItem> withPictures(const RewardList& rewards) const;

private:
    int duration(std::string_view key) const {
        return _durationOverride > 0 ? _durationOverride : seconds("global", key);
    }
    int strategy(std::string_view kind) const;
    const std::string& picture(const std::string& item, const char* part) const {
        return text("resources", "rewards:" + item + part);
    }

    int _durationOverride = 0;
};

}  // namespace actlib
