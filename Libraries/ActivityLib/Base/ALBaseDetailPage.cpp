/*
 * Runs an event's main page from opening its scene to letting go of itself. The scene reports
 * clicks by name to `onNotifyDevelopment`, and its close message leads to `closed` after a short
 * delay. Two flags guard the end: `_closing` stops further clicks, `_released` keeps the callback
 * and the release from happening twice.
 */
#include "ActivityLib/Base/ALBaseDetailPage.h"

#include "ActivityLib/Base/ALBaseEntry.h"
#include "ActivityLib/Base/ALBaseRuntime.h"
#include "vorn_utils/QCore/scenes/QCoreLayer.h"

namespace actlib {

ALBaseDetailPage::~ALBaseDetailPage() {
    // The runtime may be gone before the page, and `runtime` is a plain pointer, so the weak one
    // is asked first. Another page may have registered since, and its pointer must stay.
    if (_runtimeLives) {
        if (runtime->detailPage == this) runtime->detailPage = nullptr;
        if (runtime->entry) runtime->entry->refresh();
    }
    if (layer) layer->removeFromParent();
}

void ALBaseDetailPage::init(ALBaseRuntime* owner) {
    runtime = owner;
    _runtimeLives = owner;
    runtime->detailPage = this;
}

void ALBaseDetailPage::showAt(engine::Node* parent) {
    const auto hear = guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    layer = openPage(runtime->getDetailPageResName(), hear, parent, vornutils::QCoreLayer::sharedLibrary());
    if (!layer) {
        // An empty layer stands in for the scene, so that code using `layer` needs no check.
        // Closing waits for a later turn, which lets the caller finish with the page first.
        layer = engine::create<Page>();
        _closing = true;
        return engine::Scheduler::get().runOnMainThread(guarded(this, [this] { closed(); }));
    }
    initQuiverVars();
    layer->runBehaviacWhitFunName("初始化");
    later("SCH_doAfterDisplayed", 0.01f, [this] { doAfterDisplayed(); });
    playSound("Common_popup");
    runtime->report(stat::PageShown, stat::DetailPage);
}

void ALBaseDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "点击提示" && !_closing) {
        playSound("Common_click");
        vibrateClick();
        pageClicked(false);
        // The name is tested before `beginClosing`, which sets the flag; otherwise any other
        // message would close the page.
        runtime->showInfoPage();
    } else if (told.name == "点击关闭" && beginClosing()) {
        runtime->report(stat::PageClosed, stat::DetailPage);
        playSound("Common_quit");
        vibrateClick();
        pageClicked(true);
        later(0.3f, [this] { closed(); });
    } else if (told.name == "页面被点击") {
        pageClicked(false);
    } else if (told.name == "绑定倒计时") {
        showCountdown(told.node, this, [this] {
            // A round whose start lies in the future shows 0 and not the time until its end.
            const bool begun = runtime->userData->getTSActivated() <= runtime->getTimeNow();
            return begun ? runtime->getSecondsLeftInRound() : 0;
        });
    }
}

void ALBaseDetailPage::later(std::string_view job, float seconds, Continuation work) {
    layer->scheduleOnce(guarded(this, [work](float) { work(); }), job, seconds);
}

void ALBaseDetailPage::quit() {
    if (layer) layer->runBehaviacWhitFunName("关闭");
}

void ALBaseDetailPage::closed() {
    if (std::exchange(_released, true)) return;
    // Also for calls that didn't come from the close button, so that clicks are ignored from here
    // on.
    _closing = true;
    runOnce(closeCallback);
    // Has to be last: it may delete the page, and no member may be touched after it.
    release();
}

void ALBaseDetailPage::discard() {
    closeCallback = nullptr;
    // Named with its class to pass by overrides of `closed`, whose extra steps are not wanted
    // here.
    ALBaseDetailPage::closed();
}

}  // namespace actlib
