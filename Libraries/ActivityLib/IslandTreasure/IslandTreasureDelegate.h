#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the island treasure needs of the game.
class IslandTreasureDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
