#include "ActivityLib/PiggyBank/PBSystemData.h"

#include "ActivityLib/PiggyBank/PBCtlEntry.h"

namespace actlib {

void PBUserData::correctData() {
    const auto bare = engine::make<PBUserData>("");
    const int coins = bare->getCoinsGot();
    if (coins <= 0) return;
    someCoinsGot(coins);
    bare->someCoinsGot(-coins);
}

PBSystemData::PBSystemData() = default;
PBSystemData::~PBSystemData() = default;

}  // namespace actlib
