#pragma once

#include "ActivityLib/Base/ALBaseDelegate.h"

namespace actlib {

/// What the picking party and the manor cup need of the game.
class PickPartyDelegate : public virtual ALBaseDelegate {};

}  // namespace actlib
