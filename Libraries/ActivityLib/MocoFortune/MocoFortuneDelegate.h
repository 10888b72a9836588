#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the slot machine needs of the game.
class MocoFortuneDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
