#pragma once

#include <functional>
#include <string>

/// Runs `work` in a process of its own, which ends without cleaning up. False when it was killed before that. The test
/// fails with the checks of the work.
bool runApart(const std::function<void()>& work);

/// This process is killed just before its n-th change to files and folders from now on; 0 lets it live.
void killAt(int change);

/// Counts as such a change. For those that no function of the system makes, as in mapped memory.
void countChange();

/// Nothing can be renamed to this path.
extern std::string brokenTarget;
