#include "ActivityLib/TilePass/TPCtlEntry.h"

#include "ActivityLib/Base/values/Counting.h"
#include "ActivityLib/TilePass/TPCtlRuntime.h"
#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"

namespace actlib {

using namespace engine;

TPCtlEntry* TPCtlEntry::create(ALBaseRuntime* runtime) {
    auto* entry = new TPCtlEntry;
    entry->init(runtime);
    return entry;
}

void TPCtlEntry::init(ALBaseRuntime* owner) {
    if (runtime != owner) ALBaseEntry::init(owner);
}

TPCtlRuntime& TPCtlEntry::tilePass() const {
    return static_cast<TPCtlRuntime&>(*runtime);
}

void TPCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name == "绑定进度条") _progressTimer = dynamic_cast<ProgressTimer*>(told.node);
    if (told.name == "绑定倒计时1") showCountdown(told.node, this, [this] { return tilePass().getSecsLeft(); });
}

void TPCtlEntry::setQuiverVars() {
    ALBaseEntry::setQuiverVars();
    if (!layer) return;
    layer->setCoderDataVar("P-tCntCanClaim", std::to_string(_cntCanClaim));
    layer->setCoderDataVar("P-tProgress", std::to_string(_progress));
}

void TPCtlEntry::doWhileDisplayed() {
    _stepsShown = tilePass().position().reached;
    updateProgress(false);
}

void TPCtlEntry::recount() {
    const TPConf& pass = tilePass().pass();
    const PassPosition now = tilePass().position();
    _cntCanClaim = 2 * now.reached - tilePass().saved().getCntClaimed();
    _progress = pass.isSafeRound(now.step) ? 100 : int(percentOf(now.progress, pass.costOf(now.step)));
}

void TPCtlEntry::updateProgress(bool animate) {
    constexpr int StepReached = 100;
    recount();
    const int reached = tilePass().position().reached;
    if (reached <= _stepsShown) return moveBar(_progress);

    runtime->report(StepReached + reached);
    if (animate) return moveBar(100);
    if (_progressTimer) _progressTimer->setPercentage(float(_progress));
    refresh();
    _stepsShown = reached;
}

void TPCtlEntry::moveBar(int percent) {
    constexpr float Seconds = 0.2f;
    if (!_progressTimer) return refresh();
    _progressTimer->runAction(Ease::create(ProgressTo::create(Seconds, float(percent)), Curve::RateOut, 1.8f));
    after(Seconds, _progressTimer.get(), guarded(this, [this] { refresh(); }));
}

void TPCtlEntry::showCollectAnim(int count, bool doubled, Continuation done) {
    ALBaseEntry::showCollectAnim(count, doubled, guarded(this, [this, done] {
                                     updateProgress(true);
                                     run(done);
                                 }));
}

void TPCtlEntry::skipCollecting() {
    recount();
    ALBaseEntry::skipCollecting();
}

}  // namespace actlib
