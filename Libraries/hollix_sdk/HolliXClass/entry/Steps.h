#pragma once

#include <functional>
#include <initializer_list>

#include "base/Log.h"

namespace hollix {

struct Step {
    const char* name;
    std::function<void()> run;
    std::function<bool()> isWanted = nullptr;  ///< Asked when its turn has come. Without it, always.
};

/// Runs them in order. Each that runs is a line for debugging, under this tag.
inline void runSteps(const char* tag, std::initializer_list<Step> steps) {
    for (const Step& step : steps) {
        if (step.isWanted && !step.isWanted()) continue;
        base::log::debug(tag, "%s", step.name);
        step.run();
    }
}

// The named moments that the SDK sets at `HollixTool`.
inline constexpr char LaunchTime[] = "LaunchTime";
inline constexpr char GameTotalTime[] = "GameTotalTime";  ///< Since when play time isn't counted yet.
inline constexpr char LevelTotalTime[] = "LevelTotalTime";
inline constexpr char CurShootTime[] = "CurShootTime";

}  // namespace hollix
