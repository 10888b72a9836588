#include "ActivityLib/IslandTreasure/IslandCtlRuntime.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/IslandTreasure/IslandCtlDetailPage.h"

namespace actlib {

void IslandCtlRuntime::doAfterInit() {
    ALBaseRuntime::doAfterInit();
    if (!userData->isRoundRunning() || !isRoundTimeout()) return;
    system->removeEntry();
    roundTimeout();
}

bool IslandCtlRuntime::startANewCycle() {
    if (!ALBaseRuntime::startANewCycle()) return false;
    startANewRound();
    return true;
}

void IslandCtlRuntime::showDetailPage(Continuation done) {
    open(IslandCtlDetailPage::create(), std::move(done));
}

}  // namespace actlib
