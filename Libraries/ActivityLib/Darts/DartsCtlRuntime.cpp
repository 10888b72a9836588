#include "ActivityLib/Darts/DartsCtlRuntime.h"

#include "ActivityLib/Darts/DartsCtlDetailPage.h"
#include "ActivityLib/Darts/DartsCtlEntry.h"

namespace actlib {

bool DartsCtlRuntime::checkCTSystem() {
    if (!ctSystem) {
        ctSystem =
            engine::RefPtr<CloverTreasureSystem>::adopt(CloverTreasureSystem::create(dartsConf().getCfgFN4CTreasure()));
        if (!ctSystem) return false;
        ctDelegate = engine::make<CTDelegateImpl>();
        ctSystem->setDelegate(ctDelegate.get());
    }
    ctDelegate->hostDelegate = delegate;
    return true;
}

void DartsCtlRuntime::doAfterInit() {
    if (checkCTSystem() && !roundIsValid()) giveSilently(ctSystem->takeRewards());
    PPCtlRuntime::doAfterInit();
    magRatioBefore = magRatioAfter = darts().getCurrentMagRatio();
}

bool DartsCtlRuntime::startANewRound() {
    if (!ALBaseRuntime::startANewRound()) return false;
    magRatioBefore = magRatioAfter = darts().getCurrentMagRatio();
    if (checkCTSystem()) ctSystem->startANewRound();
    return true;
}

void DartsCtlRuntime::endRound(int64_t time) {
    ALBaseRuntime::endRound(time);
    if (ctSystem) ctSystem->endARound();
}

ALBaseEntry* DartsCtlRuntime::createEntry() {
    return makeEntry<DartsCtlEntry>();
}

void DartsCtlRuntime::showDetailPage(Continuation done) {
    open(DartsCtlDetailPage::create(), std::move(done));
}

}  // namespace actlib
