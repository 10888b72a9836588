#include "ActivityLib/TilePass/TPUserData.h"

#include "ActivityLib/TilePass/TPConf.h"
#include "base/Numbers.h"

namespace actlib {

std::string TPUserData::claimKey(int step, bool isFree) {
    return ".step." + std::to_string(step) + (isFree ? ".free.claimed" : ".notFree.claimed");
}

void TPUserData::rewardClaimed(int step, bool isFree) {
    store({{claimKey(step, isFree), true}, {".cntClaimed", base::addClamped(getCntClaimed(), 1)}});
}

void TPUserData::reset() {
    store(
        {{".resource.updated", 0}, {".step.current", 0}, {".step.progress", 0}, {".cntClaimed", 0}, {".cntCoins", 0}});
    for (int step = 0; step <= TPConf::MostSteps; ++step)
        for (const bool isFree : {true, false})
            if (isRewardClaimed(step, isFree)) store(claimKey(step, isFree), false);
    ALBaseUserData::reset();
}

}  // namespace actlib
