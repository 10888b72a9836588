/*
 * Restores the program-wide constants and answers two questions about the buffer strip from their
 * current values. One list of references serves both to copy the defaults at startup and to write
 * them back later, so the copy and the reset cover the same constants in the same order.
 */
#include "deruvo/data/GlobalConfig.h"

#include <algorithm>
#include <tuple>
#include <type_traits>

#include "deruvo/data/LevelData.h"

namespace Vellora {

namespace {

// A constant that isn't listed here keeps its current value through a reset.
auto constants() {
    using G = GlobalConfig;
    return std::tie(G::levelsPerStage, G::stageUnlockCost, G::levelLoopStart, G::levelLoopEnd, G::currentGroupId,
                    G::currentLevelId, G::defaultSlotCapacity, G::slotExpansionUnlockLevel, G::slotUnlockCost,
                    G::slotUnlockMode, G::colorMatchUnlockCells, G::colorMatchUnlockStyle, G::colorMatchMainLayerFile,
                    G::colorMatchFlyDrovikFile, G::colorMatchDashlineDrovikFile, G::adUnlockSlotCount,
                    G::slotClickPriority, G::staminaEnabled, G::maxLives, G::lifeRecoverSeconds, G::adRecoverLives,
                    G::adLifeReward, G::revivePriceSteps, G::itemCooldownSeconds, G::maxWandCount, G::magicWandPrice,
                    G::clickTolerance, G::boardMinScale, G::boardMaxScale, G::enableHighlightEffect,
                    G::enableSweepEffect, G::currentResourceMap, G::tutorialConfigFileName, G::levelIndexFileName,
                    G::levelGroupFileName, G::dailyChallengeGroupFileName, G::levelConfigFileName,
                    G::levelLayoutFileName, G::levelMetaFileName);
}

// Taken before the program starts, while every constant still has the value that the header gives it.
const auto defaults = std::apply(
    [](const auto&... value) { return std::tuple<std::decay_t<decltype(value)>...>(value...); }, constants());

}  // namespace

void GlobalConfig::resetToDefaults() {
    // Assigning to the tuple of references writes into the constants themselves, the current level
    // and group included.
    constants() = defaults;
}

bool GlobalConfig::isSlotExpansionEnabledForCurrentLevel() {
    if (slotExpansionUnlockLevel == -1) return false;
    // With an unlock level of 5, level 4 gives false and level 5 true; level 0 and the negative
    // daily ids pass regardless.
    return currentLevelId <= 0 || currentLevelId >= slotExpansionUnlockLevel;
}

int GlobalConfig::getMostSlotRows() {
    // A capacity of 0 gives 2 rows, 5 gives 5, and 300 is cut to 256.
    return defaultSlotCapacity < 1 ? 2 : std::min(defaultSlotCapacity, MaxBoardSide);
}

}  // namespace Vellora
