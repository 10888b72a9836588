#pragma once

#include "vorn_utils/QCore/BaseConf.h"

/// What the game has and what not, by the player's group. Set once at the start.
class GameOptions {
public:
    static inline bool _hasDaily = true;
    static inline bool _hasDailyChanllenge = true;
    static inline bool _bEnterMiniGameAtLaunch = false;
    static inline bool _hasCloverTreasure = false;
    static inline bool _hasPiggyBank = false;
    static inline bool _hasTilePass = false;
    static inline bool _hasPickParty = false;
    static inline bool _hasManorCup = false;
    static inline bool _hasLava = false;
    static inline bool _hasDarts = false;
    static inline bool _hasSpaceMission = false;
    static inline bool _hasIslandTreasure = false;
    static inline bool _hasWinStreakTen = false;
    static inline bool _hasMocoFortune = false;
    static inline bool _hasMagicCauldron = false;
    static inline bool _hasButterflyTreasure = false;
    static inline bool _hasDailyReward = false;
    static inline bool _bAdEnabled = false;
    static inline bool _bCoinEnabled = false;
    static inline bool _bPostcardEnabled = false;

    /// An option that says nothing, or "0", is off; any other text switches it on.
    static void setGameType(const vornutils::BaseConf& groups, int group);
};
