#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "vorn_utils/QCore/BaseConf.h"

/// The settings of the player's group: which files its features read, and the application's own numbers.
///
/// The groups file names a file of application settings for each group, and what a group doesn't say holds for all.
/// Whatever is missing reads as "" or 0.
class GameConf {
public:
    /// Makes the one instance; `groups` must outlive it. Later calls change nothing.
    static void initWith(const vornutils::BaseConf* groups);
    /// Null before.
    static inline GameConf* _instance = nullptr;
    static GameConf* getInstance() { return _instance; }

    /// Reads the group's application settings, on which most answers stand.
    void setUserGroup(int group);
    bool isValidUserGroup(int group) const;

    /// A setting below "groups", or else the one of the same name that holds for all.
    static std::string getConf(const vornutils::BaseConf& conf, const std::string& section, const std::string& path);
    /// An option of this very group.
    std::string getoptions(int group, const std::string& name) const;

    // ---- Files of the events

    std::string getDailyCfgFn() const { return ofGroup("daily_cfg"); }
    std::string getActConf() const { return ofGroup("act_cfg"); }
    std::string getCloverTreasureCfgFn() const { return ofGroup("clover_treasure_cfg"); }
    std::string getButterflyTreasureCfgFn() const { return ofGroup("butterfly_treasure_cfg"); }
    std::string getPiggyBankCfgFn() const { return ofGroup("piggy_bank_cfg"); }
    std::string getTilePassCfgFn() const { return ofGroup("tile_pass_cfg"); }
    std::string getPickingPartyCfgFn() const { return ofGroup("picking_party_cfg"); }
    std::string getManorCupCfgFn() const { return ofGroup("manor_cup_cfg"); }
    std::string getMetaCfgFn() const { return ofGroup("meta_cfg"); }
    std::string getLavaCfgFn() const { return ofGroup("lava_treasure_cfg"); }
    std::string getWinStreakTenCfgFn() const { return ofGroup("win_streak_ten_cfg"); }
    std::string getIslandCfgFn() const { return ofGroup("island_treasure_cfg"); }
    std::string getMocoFortuneCfgFn() const { return ofGroup("moco_fortune_cfg"); }
    std::string getSpaceMissionCfgFn() const { return ofGroup("space_mission_cfg"); }
    std::string getMagicCauldronCfgFn() const { return ofGroup("maigc_cauldron_cfg"); }
    std::string getDartsCfgFn() const { return ofGroup("darts_cfg"); }
    std::string getDailyRewardCfgFn() const { return ofGroup("daily_reward_cfg"); }
    int getStorySysGroup() const;
    std::vector<std::string> getDailyLvs() const;

    // ---- The application's settings

    int getMaxLifeCnt() const { return number("life_max"); }
    int getLifeCooldown() const { return number("life_cooldown"); }  ///< Minutes.
    int getLifeCost() const { return number("life_cost"); }
    int getStatID4Act() const { return number("act_stat_id_start"); }
    int getStarRewardsFromGame(const std::string& game) const { return number("star_rewards", game); }
    int getCoinRewardsFromGame(const std::string& game) const { return number("coin_rewards", game); }
    bool isAdEnabled() const { return text("ad") == "1"; }
    std::string getTaskChainGroupId() const { return text("task_chain_groupId"); }
    std::vector<std::string> getBuildingObjectGroupIds() const;
    /// Where the player's letters go.
    std::string getFeedbackMail() const { return text("feedback_mail"); }
    std::string getSupportMail() const { return text("support_mail"); }
    /// Where the game's account in a social network is, such as "youtube".
    std::string getWebLink(const std::string& network) const { return text(network + "_web"); }
    std::string getAppLink(const std::string& network) const { return text(network + "_app"); }

    // ---- Pictures that players choose for themselves

    std::string getPicturePlist() const { return text("profilePicturesPlist"); }
    void loadAllPictures();
    void fetchAllPictureIds(std::vector<int>& ids);
    /// A picture's file, or "".
    std::string getPictureName(int id);

private:
    std::string ofGroup(const std::string& key) const;
    std::string text(const std::string& key, const std::string& section = "global") const;
    int number(const std::string& key, const std::string& section = "global") const;

    const vornutils::BaseConf* _groups = nullptr;
    std::unique_ptr<vornutils::BaseConf> _application;
    std::map<int, std::string> _pictures;
    int _userGroup = 0;
};
