#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the pass needs of the game.
class TilePassDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
