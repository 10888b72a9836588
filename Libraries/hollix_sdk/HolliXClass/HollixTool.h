#pragma once

#include "base/Clock.h"

/// The SDK's small helpers.
class HollixTool {
public:
    static HollixTool* getInstance() {
        static HollixTool tool;
        return &tool;
    }

    /// Whole seconds since 1970, as the device shows them.
    int getCurTimeSec() const { return int(base::clock::wallSeconds()); }
};
