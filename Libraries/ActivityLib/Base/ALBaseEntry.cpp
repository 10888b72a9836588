#include "ActivityLib/Base/ALBaseEntry.h"

#include "ActivityLib/Base/ALBaseSystem.h"
#include "ActivityLib/Base/pages/TokenFlight.h"
#include "ActivityLib/Bots/ALCtlBots.h"

namespace actlib {

ALBaseEntry::ALBaseEntry() = default;

ALBaseEntry::~ALBaseEntry() {
    if (layer) layer->removeFromParent();
}

void ALBaseEntry::init(ALBaseRuntime* owner) {
    runtime = owner;
    runtime->entry = this;
    if (!runtime->conf->hasEntry()) return;
    const auto hear = [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); };
    const auto shown = [this] {
        setQuiverVars();
        layer->runBehaviacWhitFunName("初始化");
        doWhileDisplayed();
    };
    layer = loadIcon(*runtime->conf, guarded(this, hear), guarded(this, shown));
}

void ALBaseEntry::exit() {
    const engine::RefPtr<ALBaseEntry> alive(this);
    doBeforeExit();
    _flight = nullptr;
    if (layer) {
        layer->registerOnNotify(nullptr);
        layer->registerOnEnter(nullptr);
        layer = nullptr;
    }
    if (collectCallback) engine::Scheduler::get().runOnMainThread(std::exchange(collectCallback, nullptr));
    if (runtime && runtime->entry == this) runtime->entry = nullptr;
}

// ---- What it shows

void ALBaseEntry::refresh() {
    if (!layer) return;
    setQuiverVars();
    layer->runBehaviacWhitFunName("刷新");
}

void ALBaseEntry::setQuiverVars() {
    if (!layer) return;
    const ALBaseUserData& data = *runtime->userData;
    layer->setCoderDataVar("P-打开过", yesOrNo(data.isClicked()));
    layer->setCoderDataVar("P-活动未开启", yesOrNo(!data.isRoundRunning()));
    if (!data.isRoundRunning()) return;
    const bool hasOpponents = runtime->bots && data.getTSBotsCreated() != 0;
    layer->setCoderDataVar("P-排名",
                           std::to_string(hasOpponents ? runtime->bots->rankOf(data.getCntResourcesGot()) : 1));
}

int ALBaseEntry::secondsLeft() const {
    constexpr int Finished = -1;
    const ALBaseUserData& data = *runtime->userData;
    const auto orFinished = [](int seconds) { return seconds > 0 ? seconds : Finished; };
    if (data.isRoundRunning()) return orFinished(runtime->getSecondsLeftInRound());
    if (data.getTSCycleEnded() >= data.getTSCycleStarted()) return Finished;
    if (data.getTSActivated() < data.getTSCycleStarted()) return NotStarted;
    const int cooldown = int(data.getTSEndedLastTime() - runtime->getTimeNow() + runtime->conf->getCooldownOfRound());
    return cooldown > 0 ? cooldown : orFinished(runtime->getSecondsLeftInCycle());
}

// ---- What its scene tells

void ALBaseEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "点击") onClick();
    if (told.name == "绑定倒计时") showCountdown(told.node, this, [this] { return secondsLeft(); });
}

void ALBaseEntry::onClick() {
    if (isAnyPageOpen()) return;  // a second finger was quicker
    vibrateClick();
    runtime->system->renew();
    if (runtime->entry) runtime->entry->openPage();
}

void ALBaseEntry::openPage() {
    ALBaseUserData& data = *runtime->userData;
    data.clicked(true);
    if (!runtime->conf->getGuidePageResName().empty() && !data.isRoundRunning())
        runtime->showStartupPage(nullptr);
    else
        runtime->showDetailPage(nullptr);
    refresh();
}

// ---- Tokens

void ALBaseEntry::showCollectAnim(int count, bool doubled, Continuation done) {
    const std::string& token = runtime->conf->getTokenAnimResName();
    if (!layer || !layer->getParent() || token.empty()) return run(done);
    collectCallback = std::move(done);
    const TokenFlight::Plan plan{token, count, doubled && runtime->conf->isDoubleEnabled(), runtime->entryOnLeft};
    _flight = nullptr;
    _flight = engine::make<TokenFlight>(layer.get(), plan, guarded(this, [this](bool flew) {
                                            if (flew) collected();
                                            runOnce(collectCallback);
                                        }));
}

void ALBaseEntry::collected() {
    setQuiverVars();
    layer->runBehaviacWhitFunName("收集完成");
}

void ALBaseEntry::skipCollecting() {
    if (!layer) return;
    _flight = nullptr;
    collectCallback = nullptr;
    layer->stopAllActions();
    layer->stopAllBehaviacs();
    refresh();
}

}  // namespace actlib
