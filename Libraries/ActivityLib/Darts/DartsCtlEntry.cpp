#include "ActivityLib/Darts/DartsCtlEntry.h"

#include "ActivityLib/Darts/DartsCtlRuntime.h"

namespace actlib {

namespace {

constexpr char BeginJob[] = "SCH_BeginReward", GiveUpJob[] = "SCH_GiveUp";
/// For a script that never answers.
constexpr float Patience = 3;

}  // namespace

DartsCtlRuntime& DartsCtlEntry::board() const {
    return static_cast<DartsCtlRuntime&>(*runtime);
}

void DartsCtlEntry::setQuiverVars() {
    ALBaseEntry::setQuiverVars();
    const bool changeToCome = _pendingDone || runtime->resourcesToShow > 0;
    if (layer)
        layer->setCoderDataVar("P-当前倍数",
                               std::to_string(changeToCome ? board().magRatioBefore : board().magRatioAfter));
}

void DartsCtlEntry::showCollectAnim(int count, bool doubled, Continuation done) {
    _pendingDone = std::move(done);
    ALBaseEntry::showCollectAnim(count, doubled, guarded(this, [this] {
                                     if (!layer || !layer->isScheduled(BeginJob)) finish();
                                 }));
}

void DartsCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name == "收集动画播放完成")
        layer->scheduleOnce(guarded(this, [this](float) { playRatio(board().magRatioBefore); }), BeginJob, 0.01f);
    if (told.name == "倍数更新完成") finish();
}

void DartsCtlEntry::updateMagR(Continuation done) {
    _pendingDone = std::move(done);
    playRatio(board().magRatioAfter);
}

void DartsCtlEntry::playRatio(int from) {
    if (!layer || !layer->isRunning() || !layer->hasBehaviacWithFuncName("开始更新倍数")) return finish();
    layer->scheduleOnce(guarded(this, [this](float) { finish(); }), GiveUpJob, Patience);
    layer->setCoderDataVar("P-当前倍数", std::to_string(from));
    layer->setCoderDataVar("P-新的倍数", std::to_string(board().magRatioAfter));
    layer->runBehaviacWhitFunName("开始更新倍数");
}

void DartsCtlEntry::stopWaiting() {
    if (!layer) return;
    layer->unschedule(BeginJob);
    layer->unschedule(GiveUpJob);
}

void DartsCtlEntry::finish() {
    stopWaiting();
    runOnce(_pendingDone);
}

void DartsCtlEntry::skipCollecting() {
    stopWaiting();
    _pendingDone = nullptr;
    runtime->resourcesToShow = 0;
    ALBaseEntry::skipCollecting();
}

void DartsCtlEntry::doBeforeExit() {
    stopWaiting();
    if (_pendingDone) engine::Scheduler::get().runOnMainThread(std::exchange(_pendingDone, nullptr));
}

}  // namespace actlib
