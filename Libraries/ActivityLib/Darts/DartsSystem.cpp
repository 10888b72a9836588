#include "ActivityLib/Darts/DartsSystem.h"

#include "ActivityLib/Base/RatioChain.h"
#include "ActivityLib/Base/Refusal.h"
#include "ActivityLib/Darts/DartsCtlEntry.h"
#include "ActivityLib/Darts/DartsCtlRuntime.h"

namespace actlib {

DartsSystem* DartsSystem::create(const std::string& configFile) {
    auto* system = assemble<DartsSystem, DartsCtlRuntime, DartsConf, DartsUserData>(configFile);
    return system && !system->board().checkCTSystem() ? refuse(system, "ctConf") : system;
}

DartsCtlRuntime& DartsSystem::board() const {
    return static_cast<DartsCtlRuntime&>(*runtime);
}

void DartsSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    Collected multiplied = collected;
    if (runtime->roundIsValid() && isActive()) {
        board().magRatioBefore = board().darts().getCurrentMagRatio();
        if (won)
            for (auto& [name, count] : multiplied) count *= board().magRatioBefore;
    }
    ALBaseSystem::levelFinished(level, won, doubled, multiplied);
    if (!runtime->roundIsValid() || !isActive() || runtime->isRoundTimeout()) return;
    won ? climb(multiplied["dart"] * (doubled ? 2 : 1)) : drop();
}

void DartsSystem::climb(int darts) {
    DartsUserData& data = board().darts();
    data.addCnt2Collect(darts);
    board().magRatioAfter = nextRatio(board().dartsConf().getMagRatios(), data.getCurrentMagRatio());
    data.setCurrentMagRatio(board().magRatioAfter);
    data.setNeedUpdateMagRatioDisplayed(board().magRatioBefore != board().magRatioAfter);
}

void DartsSystem::drop() {
    board().magRatioAfter = 1;
    board().darts().setNeedUpdateMagRatioDisplayed(true);
    board().darts().setCurrentMagRatio(1);
    if (board().magRatioBefore == 1) return;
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
