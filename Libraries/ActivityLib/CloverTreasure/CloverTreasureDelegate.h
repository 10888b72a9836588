#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the clover and the butterfly treasure need of the game.
class CloverTreasureDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
