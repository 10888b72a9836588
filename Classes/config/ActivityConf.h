#pragma once

#include <string>
#include <vector>

#include "vorn_utils/QCore/BaseConf.h"

/// How an event hands out the tiles that it collects in levels.
struct TileParam {
    std::vector<int> tileIds;
    int levelInterval = 0;
    int stratege = 0;
    int max = 0;
    int min = 0;
};

/// Where each timed event stands on the map, and how it looks. Whatever is missing reads as "" or 0.
class ActivityConf {
public:
    /// Makes the one instance; `conf` must outlive it. Later calls change nothing.
    static void initWith(const vornutils::BaseConf* conf);
    /// Null before.
    static inline ActivityConf* _instance = nullptr;

    /// On which side of the map, "left" for instance, and at which place there.
    std::string getPosition4Act(const std::string& event) const { return text(event, "position"); }
    int getOrder4Act(const std::string& event) const { return number(event, "order"); }
    int getId4Stat(const std::string& event) const { return number(event, "stat_id"); }
    std::string getRes4MetaBG(const std::string& event) const { return text(event, "bg4meta"); }

    // ---- One kind of tile of an event

    std::string getEfxRes(const std::string& event, const std::string& tile) const;
    TileParam getTileParam(const std::string& event, const std::string& tile) const;

    int getCoinRewards2PiggyBankAfterLevel() const { return number("piggy_bank", "coin_each_level"); }
    /// For how long levels count twice after ten wins, such as "30m".
    std::string getDoubleTime4WinStreak() const { return text("win_streak_ten", "double_time"); }

private:
    std::string text(const std::string& event, const std::string& path) const { return _conf->getConf(event, path); }
    int number(const std::string& event, const std::string& path) const;

    const vornutils::BaseConf* _conf = nullptr;
};
