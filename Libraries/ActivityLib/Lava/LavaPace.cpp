#include "ActivityLib/Lava/LavaPace.h"

#include <algorithm>

#include "base/Chance.h"

namespace actlib {

namespace {

constexpr int FirstLateStage = 5, EarlyFloor = 8, LateFloor = 4;
/// From this level on, a player may arrive alone.
constexpr int VeteranLevel = 300;

int below(int limit) {
    return int(base::chance::integer(0, limit - 1));
}

int toFirstPillar(int seconds) {
    if (seconds < 80) return 15 + below(4);
    if (seconds < 120) return 20 + below(15);
    return (seconds < 300 ? 50 : 60) + below(20);
}

int early(int field, int seconds) {
    if (seconds < 120) return field > 10 ? field / 2 : field - below(2);
    if (seconds < 300) return field > 10 ? field * 7 / 10 : field;
    return field * 8 / 10;
}

int late(int field) {
    return field > 10 ? field / 2 : field - (below(field <= 5 ? 4 : 3) == 0);
}

}  // namespace

int drawFollowers(const LavaStep& step) {
    if (step.stage == 1) return toFirstPillar(step.seconds);
    const bool isLate = step.stage >= FirstLateStage;
    int followers = isLate ? late(step.field) : early(step.field, step.seconds);
    if (followers < (isLate ? LateFloor : EarlyFloor)) followers = step.field;
    if (!step.isLast) return followers;
    if (below(100) < 5 && step.playerLevel >= VeteranLevel) return 0;
    return followers == step.field ? std::max(0, followers - below(2)) : followers;
}

}  // namespace actlib
