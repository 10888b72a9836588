#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the cauldron needs of the game.
class MagicCauldronDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
