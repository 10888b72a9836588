#pragma once

#include <array>

#include "ActivityLib/MocoFortune/MocoUserData.h"

namespace actlib {

struct Spin {
    std::array<int, 3> reels{};  ///< From the left; 0 is no symbol.
    int sameCnt = 0;             ///< How many are alike. 0 when the odds gave no outcome.
};

/// Draws by the file's odds, and keeps count of the spins without three alike.
Spin drawSpin(const MocoConf& conf, MocoUserData& data);

}  // namespace actlib
