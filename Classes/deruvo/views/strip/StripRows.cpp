/*
 * Turns a capacity in slots into the rows to show.
 */
#include "deruvo/views/strip/StripRows.h"

#include <algorithm>

#include "deruvo/data/GlobalConfig.h"

namespace Vellora {

int countShownRows(int capacity, int maxCapacity) {
    if (!GlobalConfig::isSlotExpansionEnabledForCurrentLevel()) return 0;
    const int rows = capacity / SlotsPerRow;
    // With "ColorMatch", 24 slots give 3 rows, and 60 of 60 stay at 5.
    return GlobalConfig::slotUnlockMode == "ColorMatch" ? std::min(rows + 1, maxCapacity / SlotsPerRow) : rows;
}

}  // namespace Vellora
