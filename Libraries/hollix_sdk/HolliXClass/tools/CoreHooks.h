#pragma once

#include <string>

namespace hollix {

/// What the core must ask of the folders above it. `entry/CoreHooks.cpp` answers from the program's start on; without
/// it, as in a program that links the core alone, the neutral answers stand.
struct CoreHooks {
    using Text = const std::string&;

    bool (*isAdShowing)() = [] { return false; };
    /// The player leaves for a page that the SDK has opened, so the return is no reason for an ad.
    void (*leavesForOwnPage)() = [] {};
    std::string (*adConfigFileName)() = [] { return std::string("ad.json"); };
    void (*checkAdConfigPackageName)(Text package, Text fileName) = [](Text, Text) {};
    /// When the running level began; -1 outside of one.
    int (*curEnterLevelTimeSec)() = [] { return -1; };

    // ---- The retention report

    void (*setRetainedSpare)(int index, int value) = [](int, int) {};
    void (*setRetainedLevelType)(int type) = [](int) {};
    void (*resetRetainedSendDay)() = [] {};
    void (*sendRetained)() = [] {};
};

inline constinit CoreHooks coreHooks;

}  // namespace hollix
