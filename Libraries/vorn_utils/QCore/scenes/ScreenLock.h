#pragma once

/// Keeps all fingers off the running scene.
namespace vornutils {

void LockScreenForSec(float seconds);

/// Until the same tag unlocks it. Locked twice, it needs to be unlocked twice.
void LockScreenByTag(int tag);
void unLockScreenByTag(int tag);

}  // namespace vornutils
