/*
 * Switches features on or off for a group of players, by a table that ties each flag to the name
 * of its option. `setGameType` walks the table and writes each flag through its reference, so a
 * further option needs just its own entry.
 */
#include "config/GameOptions.h"

namespace {

struct Option {
    // A reference to the flag itself, which stays writable although the table is constant.
    bool& flag;
    const char* name;
};

const Option options[] = {
    {GameOptions::_hasDaily, "has_daily"},
    {GameOptions::_hasDailyChanllenge, "dailyChanllenge_enabled"},
    {GameOptions::_bEnterMiniGameAtLaunch, "enter_miniGame_at_launch"},
    {GameOptions::_hasCloverTreasure, "has_clover_treasure"},
    {GameOptions::_hasPiggyBank, "has_piggy_bank"},
    {GameOptions::_hasTilePass, "has_tile_pass"},
    {GameOptions::_hasPickParty, "has_pick_party"},
    {GameOptions::_hasManorCup, "has_manor_cup"},
    {GameOptions::_hasLava, "has_lava"},
    {GameOptions::_hasDarts, "has_darts"},
    {GameOptions::_hasSpaceMission, "has_space_mission"},
    {GameOptions::_hasIslandTreasure, "has_island_treasure"},
    {GameOptions::_hasWinStreakTen, "has_win_streak_ten"},
    {GameOptions::_hasMocoFortune, "has_moco_fortune"},
    {GameOptions::_hasMagicCauldron, "has_magic_cauldron"},
    {GameOptions::_hasButterflyTreasure, "has_butterfly_treasure"},
    {GameOptions::_hasDailyReward, "has_daily_reward"},
    {GameOptions::_bAdEnabled, "ad_enabled"},
    {GameOptions::_bCoinEnabled, "coin_enabled"},
    {GameOptions::_bPostcardEnabled, "postcard_enabled"},
};

}  // namespace

void GameOptions::setGameType(const vornutils::BaseConf& groups, int group) {
    for (const Option& option : options) {
        const std::string text = groups.getGrpOptions(group, option.name);
        // Any text but "" and "0" switches the option on, even "false". A missing option switches
        // it off, whatever the flag held before.
        option.flag = !text.empty() && text != "0";
    }
}
