#include "ActivityLib/Base/pages/StartupPage.h"

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Base/ALBaseSystem.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace actlib {

namespace {

constexpr char WaitJob[] = "SCH_CheckNetTime";
constexpr int ChecksBeforeHint = 6;
/// The next page comes when this one has gone out of its way.
constexpr float SecondsToLeave = 0.18f;

}  // namespace

void showNetworkHint() {
    playEffectScene("lava_联网提示", "in", engine::Director::get().getRunningScene());
}

void StartupPage::show(ALBaseRuntime* runtime, Continuation done) {
    const auto page = engine::make<StartupPage>();
    const auto hear = [page = page.get()](const QuiverNotifyData& told) { page->onNotifyDevelopment(told); };
    Page* layer = openPage(runtime->conf->getGuidePageResName(), guarded(runtime, hear));
    if (!layer) return run(done);
    layer->setAttachment(page.get());
    page->_runtime = runtime;
    page->_layer = layer;
    page->_done = std::move(done);

    layer->setCoderDataVar("P-是开始提示", "Yes");
    runtime->setQuiver4StartupPage(layer);
    layer->runBehaviacWhitFunName("初始化");
    playSound("Common_popup");
    runtime->report(stat::PageShown, stat::StartupPage);
}

void StartupPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "点击play") return play();
    if (told.name == "点击start") return start();
    if (told.name == "点击关闭") return close();
    if (told.name == "绑定倒计时")
        showCountdown(told.node, _runtime,
                      [runtime = _runtime] { return std::max(0, runtime->getSecondsLeftInCycle()); });
}

void StartupPage::later(float seconds, Continuation work) {
    after(seconds, _layer, guarded(this, guarded(_runtime, std::move(work))));
}

void StartupPage::play() {
    if (std::exchange(_leaving, true)) return;
    _closing = true;
    _layer->unschedule(WaitJob);
    later(0.05f, [this] {
        runOnce(_done);
        _layer->removeFromParent();
        if (_runtime->delegate) _runtime->delegate->playMetaGame();
    });
}

void StartupPage::close() {
    if (std::exchange(_closing, true)) return;
    _leaving = true;
    _layer->unschedule(WaitJob);
    _runtime->report(stat::PageClosed, stat::StartupPage);
    playSound("Common_quit");
    later(0.2f, [this] {
        if (_continueOnStartupClose) runOnce(_done);
        _layer->removeFromParent();
    });
}

void StartupPage::leave() {
    _leaving = true;
    _layer->runBehaviacWhitFunName("退出");
}

void StartupPage::start() {
    if (_leaving || _layer->isScheduled(WaitJob)) return;
    if (_runtime->conf->getPlayersCnt() <= 1) return startRound();
    if (!isNetworkAvailable()) showNetworkHint();
    _netTimeChecks = 0;
    _layer->schedule(guarded(_runtime, [this](float) { waitForServerTime(); }), WaitJob, 0.5f);
}

void StartupPage::waitForServerTime() {
    ++_netTimeChecks;
    if (isNetworkAvailable() && serverTime() >= 1) {
        _layer->unschedule(WaitJob);
        startRound();
    } else if (_netTimeChecks == ChecksBeforeHint) {
        showNetworkHint();
    }
}

void StartupPage::startRound() {
    if (_runtime->system->renew() || _runtime->roundIsValid()) return leave();
    if (!_runtime->startANewRound()) return showNetworkHint();
    _continueOnStartupClose = false;
    leave();
    if (_runtime->entry) _runtime->entry->refresh();
    const auto showPage = [runtime = _runtime, done = std::move(_done)] { runtime->showDetailPage(done); };
    _runtime->giveEntryRewards([showPage = guarded(_runtime, showPage)] {
        after(SecondsToLeave, engine::Director::get().getRunningScene(), showPage);
    });
}

}  // namespace actlib
