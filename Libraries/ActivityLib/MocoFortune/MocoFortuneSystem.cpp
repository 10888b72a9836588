#include "ActivityLib/MocoFortune/MocoFortuneSystem.h"

#include "ActivityLib/Base/RatioChain.h"
#include "ActivityLib/MocoFortune/MocoCtlEntry.h"

namespace actlib {

MocoFortuneSystem* MocoFortuneSystem::create(const std::string& file) {
    return assembleStepGame<MocoFortuneSystem, MocoCtlRuntime, MocoConf, MocoUserData>(file);
}

void MocoFortuneSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    Collected counts = collected;
    if (won && isPlayed()) {
        game().lastMagRatio = game().data().getCurrentMagRatio();
        for (auto& [name, count] : counts) count *= game().lastMagRatio;
    }
    ALBaseSystem::levelFinished(level, won, doubled, counts);
    if (isPlayed()) won ? raiseRatio() : dropRatio();
}

void MocoFortuneSystem::raiseRatio() {
    MocoUserData& data = game().data();
    game().curMagRatio = nextRatio(game().file().getMagRatios(), data.getCurrentMagRatio());
    data.setCurrentMagRatio(game().curMagRatio);
    data.setNeedUpdateMagRatioDisplayed(game().curMagRatio != game().lastMagRatio);
}

void MocoFortuneSystem::dropRatio() {
    MocoUserData& data = game().data();
    game().lastMagRatio = data.getCurrentMagRatio();
    game().curMagRatio = 1;
    data.setCurrentMagRatio(1);
    data.setNeedUpdateMagRatioDisplayed(true);
    if (game().lastMagRatio == 1) return;
    game().magRatioDropped = true;
    runtime->delegate->needUpdate(true);
}

void MocoFortuneSystem::update(Continuation done) {
    ALBaseSystem::update(guarded(this, [this, done] {
        if (!std::exchange(game().magRatioDropped, false) || !runtime->entry) return run(done);
        static_cast<MocoCtlEntry&>(*runtime->entry).updateRewardProgress(done);
    }));
}

}  // namespace actlib
