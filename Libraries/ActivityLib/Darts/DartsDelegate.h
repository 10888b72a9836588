#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the darts need of the game.
class DartsDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
