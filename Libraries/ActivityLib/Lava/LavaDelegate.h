#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the lava treasure needs of the game.
class LavaDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
