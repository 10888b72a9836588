#pragma once

#include "deruvo/data/LevelData.h"

namespace Vellora {

/// No strip has more slots than this.
constexpr int MostSlots = 60;

/// The rows of the buffer strip that its scene shows: 0 when it can't grow, and only its first row is there. Where
/// colours open it, the row that fills next counts too.
int countShownRows(int capacity, int maxCapacity = MostSlots);

}  // namespace Vellora
