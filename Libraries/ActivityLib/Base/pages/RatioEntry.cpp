#include "ActivityLib/Base/pages/RatioEntry.h"

#include "ActivityLib/Base/ALBaseRuntime.h"

namespace actlib {

namespace {

constexpr char BeginJob[] = "SCH_BeginReward", GiveUpJob[] = "SCH_GiveUp";
constexpr float Patience = 3;

}  // namespace

void RatioEntry::showCollectAnim(int count, bool doubled, Continuation done) {
    _pendingDone = std::move(done);
    const bool willAnswer = count > 0 && layer && layer->getParent() && layer->hasBehaviacWithFuncName("收集完成") &&
                            !runtime->conf->getTokenAnimResName().empty();
    const auto landed = [this, willAnswer] { willAnswer ? waitForScene() : showRatio(nullptr, true); };
    ALBaseEntry::showCollectAnim(count, doubled, guarded(this, landed));
}

void RatioEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name == "收集动画播放完成")
        layer->scheduleOnce(guarded(this, [this](float) { showRatio(nullptr, true); }), BeginJob, 0.01f);
    if (told.name == "倍数更新完成") finish();
}

void RatioEntry::showRatio(Continuation done, bool afterTokens) {
    if (done) _pendingDone = std::move(done);
    waitForScene();
    if (!layer || !layer->isRunning() || !playRatioChange(afterTokens)) finish();
}

void RatioEntry::waitForScene() {
    if (layer) layer->scheduleOnce(guarded(this, [this](float) { finish(); }), GiveUpJob, Patience);
}

void RatioEntry::stopWaiting() {
    if (!layer) return;
    layer->unschedule(BeginJob);
    layer->unschedule(GiveUpJob);
}

void RatioEntry::finish() {
    stopWaiting();
    runOnce(_pendingDone);
}

void RatioEntry::skipCollecting() {
    stopWaiting();
    _pendingDone = nullptr;
    runtime->resourcesToShow = 0;
    ALBaseEntry::skipCollecting();
}

void RatioEntry::doBeforeExit() {
    stopWaiting();
    if (_pendingDone) engine::Scheduler::get().runOnMainThread(std::exchange(_pendingDone, nullptr));
}

}  // namespace actlib
