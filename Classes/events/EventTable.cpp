/*
 * Ties the name of each event to its switch, configuration file, delegate, system and yield, so
 * that code handling events can walk rows without knowing the concrete classes. The templates turn
 * those classes into plain functions with one common signature, which the rows store as pointers.
 * A row's delegate and system are made only when these functions are called, while its yield
 * function turns a `WonLevel` into named resource counts. Row order and `turn` are independent:
 * `daily_reward` stands before `moco_fortune` but has turn 14 against 10.
 */
#include "events/EventTable.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/CloverTreasure/CloverTreasureSystem.h"
#include "ActivityLib/DailyReward/DailyRewardSystem.h"
#include "ActivityLib/Darts/DartsSystem.h"
#include "ActivityLib/IslandTreasure/IslandTreasureSystem.h"
#include "ActivityLib/Lava/LavaSystem.h"
#include "ActivityLib/MagicCauldron/MagicCauldronSystem.h"
#include "ActivityLib/MocoFortune/MocoFortuneSystem.h"
#include "ActivityLib/PickParty/PickPartySystem.h"
#include "ActivityLib/SpaceMission/SpaceMissionSystem.h"
#include "ActivityLib/TilePass/TilePassSystem.h"
#include "ActivityLib/WinStreakTen/WinStreakTenSystem.h"
#include "config/GameConf.h"
#include "config/GameOptions.h"
#include "events/EventDelegates.h"

namespace {

using namespace actlib;

// Wraps `create` because the concrete return type has to become `ALBaseSystem*` for the pointers
// in the table to share one type.
template <class System>
ALBaseSystem* systemOf(const std::string& file) {
    return System::create(file);
}

// Makes a new delegate on each call, so the two rows with `PickPartyDelegateImpl` don't share
// state. The caller takes over the one reference.
template <class Delegate>
ActBaseDelegateImpl* own() {
    return Delegate::create();
}

// Adds a reference for the caller, who can then release it just like one from `own`, while the
// single instance keeps its first. The clover and butterfly rows thus get the same delegate.
template <class Delegate>
ActBaseDelegateImpl* shared() {
    Delegate::getInstance()->retain();
    return Delegate::getInstance();
}

// ---- What won levels yield

int countOf(const WonLevel& level, int tileId) {
    // A tile that was not collected has no key in the map and counts as 0.
    const auto found = level.gems.find(tileId);
    return found == level.gems.end() ? 0 : found->second;
}

// The cast holds only for rows whose system comes from `systemOf<CloverTreasureSystem>`; don't use
// this yield with another system. The task name serves both as part of the parameter key and as
// the resource name. Only the first tile id counts: 4 such gems at factor 3 yield 12, and an empty
// id list yields 0.
Collected gemsOfTask(const WonLevel& level, ALBaseSystem& system) {
    const std::string task = static_cast<CloverTreasureSystem&>(system).getTaskName();
    const std::vector<int> ids = ActivityConf::_instance->getTileParam(task + "_treasure", task).tileIds;
    return {{task, ids.empty() ? 0 : level.factor * countOf(level, ids.front())}};
}

// Adds up all configured tile ids and leaves the factor out: 2 of one kind and 3 of another yield
// 5, whatever the difficulty.
Collected mushrooms(const WonLevel& level, ALBaseSystem&) {
    int sum = 0;
    for (const int id : ActivityConf::_instance->getTileParam("picking_party", "mushroom").tileIds)
        sum += countOf(level, id);
    return {{"mushroom", sum}};
}

// The lambda captures nothing, which lets it convert to the `Yield` pointer. `count` is evaluated
// inside it at each call and may therefore use `level`: `YIELDS("keys", level.factor)` gives 3
// keys at factor 3, whereas a plain 1 ignores the difficulty.
#define YIELDS(resource, count) [](const WonLevel& level, ALBaseSystem&) { return Collected{{resource, count}}; }

// clang-format off
const EventRow table[] = {
    {"daily", "", GameOptions::_hasDaily, &GameConf::getDailyCfgFn},

    {"clover_treasure", "clover", GameOptions::_hasCloverTreasure, &GameConf::getCloverTreasureCfgFn, 201, 1,
     shared<CTreasureDelegateImpl>, gemsOfTask, systemOf<CloverTreasureSystem>},

    {"butterfly_treasure", "butterfly", GameOptions::_hasButterflyTreasure, &GameConf::getButterflyTreasureCfgFn, 211, 2,
     shared<CTreasureDelegateImpl>, gemsOfTask, systemOf<CloverTreasureSystem>},

    {"piggy_bank", "", GameOptions::_hasPiggyBank, &GameConf::getPiggyBankCfgFn, 103, 3},

    {"tile_pass", "tilepass", GameOptions::_hasTilePass, &GameConf::getTilePassCfgFn, 202, 4,
     shared<TilePassDelegateImpl>, YIELDS("keys", level.factor), systemOf<TilePassSystem>},

    {"picking_party", "picking", GameOptions::_hasPickParty, &GameConf::getPickingPartyCfgFn, 204, 5,
     own<PickPartyDelegateImpl>, mushrooms, systemOf<PickPartySystem>},

    {"manor_cup", "manorcup", GameOptions::_hasManorCup, &GameConf::getManorCupCfgFn, 203, 6,
     own<PickPartyDelegateImpl>, YIELDS("cup", level.factor), systemOf<PickPartySystem>},

    {"lava_treasure", "lava", GameOptions::_hasLava, &GameConf::getLavaCfgFn, 207, 7,
     own<LavaTreasureDelegateImpl>, YIELDS("steak", 1), systemOf<LavaSystem>},

    {"win_streak_ten", "", GameOptions::_hasWinStreakTen, &GameConf::getWinStreakTenCfgFn, 200, 8,
     own<WinStreakTenDelegateImpl>, YIELDS("gemstone", 1), systemOf<WinStreakTenSystem>},

    {"island_treasure", "island", GameOptions::_hasIslandTreasure, &GameConf::getIslandCfgFn, 210, 9,
     own<IslandTreasureDelegateImpl>, nullptr, systemOf<IslandTreasureSystem>},

    {"space_mission", "space", GameOptions::_hasSpaceMission, &GameConf::getSpaceMissionCfgFn, 206, 11,
     own<SpaceMissionDelegateImpl>, YIELDS("steak", 1), systemOf<SpaceMissionSystem>},

    {"darts", "darts", GameOptions::_hasDarts, &GameConf::getDartsCfgFn, 205, 12,
     own<DartsDelegateImpl>, YIELDS("dart", level.factor), systemOf<DartsSystem>},

    {"daily_reward", "", GameOptions::_hasDailyReward, &GameConf::getDailyRewardCfgFn, 208, 14,
     own<DailyRewardDelegateImpl>, nullptr, systemOf<DailyRewardSystem>},

    {"moco_fortune", "moco", GameOptions::_hasMocoFortune, &GameConf::getMocoFortuneCfgFn, 208, 10,
     own<MocoFortuneDelegateImpl>, YIELDS("dogCoin", level.factor), systemOf<MocoFortuneSystem>},

    {"magic_cauldron", "magic", GameOptions::_hasMagicCauldron, &GameConf::getMagicCauldronCfgFn, 209, 13,
     own<MagicCauldronDelegateImpl>, YIELDS("magic", level.factor), systemOf<MagicCauldronSystem>},
};
// clang-format on

#undef YIELDS

}  // namespace

// The span views a static array and stays valid for the whole program. The rows are const, but
// `flag` is a reference, so a switch can still be changed through them.
std::span<const EventRow> eventTable() {
    return table;
}

// Compares the full name only: "clover_treasure" finds its row, "clover" gives null. The pointer
// leads into the table and must not be freed.
const EventRow* findEvent(std::string_view name) {
    const auto found = std::ranges::find(table, name, &EventRow::name);
    return found == std::end(table) ? nullptr : found;
}
