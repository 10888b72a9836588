#pragma once

#include <functional>
#include <string>

/// Runs `work` in a process of its own, which is killed just before its n-th change to files and folders. Answers
/// whether the work was done before that.
bool runAndKillAt(int change, const std::function<void()>& work);

/// Nothing can be renamed to this path.
extern std::string brokenTarget;
