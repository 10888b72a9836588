#pragma once

#include "player/wlUserData.h"

namespace WL {

/// The data of the player who is playing. The shell's root owns it, and sets this when it has read it.
inline wlUserData* currentPlayer = nullptr;

}  // namespace WL
