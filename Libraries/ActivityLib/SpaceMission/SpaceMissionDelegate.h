#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the space mission needs of the game.
class SpaceMissionDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
