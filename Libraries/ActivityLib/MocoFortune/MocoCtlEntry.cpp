#include "ActivityLib/MocoFortune/MocoCtlEntry.h"

namespace actlib {

namespace {

constexpr char RatioJob[] = "SCH_BeginReward";

}  // namespace

void MocoCtlEntry::showCollectAnim(int count, bool doubled, Continuation done) {
    _pendingDone = std::move(done);
    const bool willAnswer = count > 0 && layer && layer->getParent() && layer->hasBehaviacWithFuncName("收集完成") &&
                            !runtime->conf->getTokenAnimResName().empty();
    ALBaseEntry::showCollectAnim(count, doubled, guarded(this, [this, willAnswer] {
                                     if (!willAnswer) updateRewardProgress(nullptr);
                                 }));
}

void MocoCtlEntry::updateRewardProgress(Continuation next) {
    if (next) _pendingDone = std::move(next);
    const int now = game().curMagRatio, before = game().lastMagRatio;
    if (now == before || !layer || !layer->isRunning()) return runOnce(_pendingDone);
    showTab("更新页签");
    if (!_magRatioBar.set("P-当前倍数", std::max(now, before)).play(now > before ? "增长倍数" : "还原倍数"))
        runOnce(_pendingDone);
}

void MocoCtlEntry::skipCollecting() {
    ALBaseEntry::skipCollecting();
    _pendingDone = nullptr;
    if (layer) layer->unschedule(RatioJob);
}

void MocoCtlEntry::doBeforeExit() {
    if (layer) layer->unschedule(RatioJob);
    if (_pendingDone) engine::Scheduler::get().runOnMainThread(std::exchange(_pendingDone, nullptr));
}

void MocoCtlEntry::refresh() {
    ALBaseEntry::refresh();
    showTab("刷新页签");
}

void MocoCtlEntry::showTab(const char* function) {
    _entryTab.set("P-当前倍数", "x" + std::to_string(game().data().getCurrentMagRatio())).play(function);
}

void MocoCtlEntry::setQuiverVars() {
    ALBaseEntry::setQuiverVars();
    if (!runtime->detailPage) runtime->giveSilently(runtime->userData->takeRewardData());
}

void MocoCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name == "倍数更新完成") runOnce(_pendingDone);
    if (told.name == "绑定入口倍数栏") _magRatioBar = told.manager;
    if (told.name == "绑定入口页签") {
        _entryTab = told.manager;
        showTab("刷新页签");
    }
    if (told.name == "收集动画播放完成" && layer)
        layer->scheduleOnce(guarded(this, [this](float) { updateRewardProgress(nullptr); }), RatioJob, 0.01f);
}

}  // namespace actlib
