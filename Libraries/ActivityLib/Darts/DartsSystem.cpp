#include "ActivityLib/Darts/DartsSystem.h"

#include "ActivityLib/Base/values/RatioChain.h"
#include "ActivityLib/Darts/DartsCtlEntry.h"
#include "ActivityLib/Darts/DartsCtlRuntime.h"

namespace actlib {

DartsSystem* DartsSystem::create(const std::string& configFile) {
    auto* system = assemble<DartsSystem, DartsCtlRuntime, DartsConf, DartsUserData>(configFile);
    if (system) system->board().checkCTSystem();
    return system;
}

DartsCtlRuntime& DartsSystem::board() const {
    return static_cast<DartsCtlRuntime&>(*runtime);
}

void DartsSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    const auto isPlayed = [this] { return runtime->roundIsValid() && isActive(); };
    DartsUserData& data = board().darts();
    const int ratio = isPlayed() ? data.getCurrentMagRatio() : 1;
    Collected counts = multiplied(collected, won ? ratio : 1);
    ALBaseSystem::levelFinished(level, won, doubled, counts);
    if (!isPlayed()) return;
    board().magRatioBefore = ratio;
    if (runtime->isRoundTimeout()) return;
    if (won) data.addCnt2Collect(counts["dart"] * (doubled ? 2 : 1));
    board().magRatioAfter = moveRatio(data, board().dartsConf().getMagRatios(), won);
    if (won || ratio == 1) return;
    board().needUpdateMagREntry = true;
    runtime->delegate->needUpdate(true);
}

void DartsSystem::update(Continuation done) {
    ALBaseSystem::update(guarded(this, [this, done] {
        auto* icon = static_cast<DartsCtlEntry*>(runtime->entry.get());
        std::exchange(board().needUpdateMagREntry, false) && icon ? icon->updateMagR(done) : run(done);
    }));
}

}  // namespace actlib
