/*
 * Multiplies what a won level brought by the current ratio, then moves the ratio for the next one.
 * A loss at a ratio other than 1 raises a flag and asks the delegate for an update, in which the
 * icon plays the drop after the base's own work.
 */
#include "ActivityLib/MocoFortune/MocoFortuneSystem.h"

#include "ActivityLib/Base/values/RatioChain.h"
#include "ActivityLib/MocoFortune/MocoCtlEntry.h"

namespace actlib {

MocoFortuneSystem* MocoFortuneSystem::create(const std::string& file) {
    return assemble<MocoFortuneSystem, MocoCtlRuntime, MocoConf, MocoUserData>(file);
}

void MocoFortuneSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    // Read before moveRatio changes it: a level won at ratio 2 counts double, whatever the ratio
    // becomes afterwards.
    const int ratio = isPlayed() ? game().data().getCurrentMagRatio() : 1;
    ALBaseSystem::levelFinished(level, won, doubled, multiplied(collected, won ? ratio : 1));
    if (!isPlayed()) return;
    game().lastMagRatio = ratio;
    game().curMagRatio = moveRatio(game().data(), game().file().getMagRatios(), won);
    if (won || ratio == 1) return;
    game().magRatioDropped = true;
    runtime->delegate->needUpdate(true);
}

void MocoFortuneSystem::update(Continuation done) {
    ALBaseSystem::update(guarded(this, [this, done] {
        // The flag is cleared even without an icon, so a drop is not shown late.
        if (!std::exchange(game().magRatioDropped, false) || !runtime->entry) return run(done);
        static_cast<MocoCtlEntry&>(*runtime->entry).updateRewardProgress(done);
    }));
}

}  // namespace actlib
