#include "ActivityLib/PiggyBank/PBCtlDetailPage.h"

#include "ActivityLib/PiggyBank/PBCtlEntry.h"
#include "ActivityLib/PiggyBank/PBSystemData.h"
#include "ActivityLib/PiggyBank/PiggyBankDelegate.h"

namespace actlib {

namespace {

constexpr char AutoCloseJob[] = "auto_close";
constexpr int BrokenStat = 22;

}  // namespace

PBCtlDetailPage* PBCtlDetailPage::create(PBSystemData* bank, bool justFilled) {
    auto* page = new PBCtlDetailPage;
    page->init(bank, justFilled);
    return page;
}

void PBCtlDetailPage::init(PBSystemData* bank, bool justFilled) {
    _bank = bank;
    _justFilled = justFilled;
}

void PBCtlDetailPage::showAt(engine::Node* parent) {
    const auto self = engine::RefPtr<PBCtlDetailPage>::adopt(this);
    const auto hear = guarded(_bank, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); });
    _layer = openPage(_bank->conf->getDetailPageResName(), hear, parent);
    if (!_layer) return runOnce(closeCallback);
    _layer->setAttachment(this);
    setVariables();
    _layer->runBehaviacWhitFunName("初始化");
    playSound("Common_popup");
    report(stat::PageShown);

    const auto closeByItself = [layer = _layer](float) {
        layer->runBehaviacWhitFunName("自动关闭");
        playSound("Common_quit");
    };
    if (_justFilled && _bank->userData->getCurLeftLevel() > 1) _layer->scheduleOnce(closeByItself, AutoCloseJob, 2);
}

void PBCtlDetailPage::setVariables() {
    const PBConf& conf = *_bank->conf;
    const PBUserData& data = *_bank->userData;
    _layer->setCoderDataVar("P-tCoinsGot", std::to_string(data.getCoinsGot()));
    _layer->setCoderDataVar("P-tCoinsTotal", std::to_string(conf.getCapacity()));
    _layer->setCoderDataVar("P-tPercent", std::to_string(data.getCoinsGot() * 100.0 / std::max(conf.getCapacity(), 1)));
    _layer->setCoderDataVar("P-tHint1", std::to_string(conf.getCount4Hint1()));
    _layer->setCoderDataVar("P-leftTime", std::to_string(conf.getLimitLv() - data.getCurLeftLevel() + 1));
    const bool fillsNow = _justFilled && _bank->wasFilledLast();
    _layer->setCoderDataVar("P-当前状态", !_bank->isFull() ? "未满" : fillsNow ? "未满到满" : "已满");
}

// ---- Leaving

void PBCtlDetailPage::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (_closing || (told.name != "点击关闭" && told.name != "点击砸开")) return;
    playSound("Common_quit");
    told.name == "点击关闭" ? onCloseClicked() : breakBank();
}

void PBCtlDetailPage::onCloseClicked() {
    if (_closing) return;
    report(stat::PageClosed);
    leaveAfter(0);
}

void PBCtlDetailPage::breakBank() {
    leaveAfter(1);
    if (const int coins = _bank->userData->getCoinsGot(); coins > 0)
        _bank->delegate->giveRewardSilently("coin", std::to_string(coins));
    _bank->userData->reset();
    if (_bank->entry) _bank->entry->refresh();
    report(BrokenStat);
    _layer->runBehaviacWhitFunName("关闭");
}

void PBCtlDetailPage::leaveAfter(float seconds) {
    _closing = true;
    _layer->unschedule(AutoCloseJob);
    const auto leave = [this] {
        _layer->removeFromParent();
        runOnce(closeCallback);
    };
    after(seconds, _layer, guarded(this, leave));
}

void PBCtlDetailPage::report(int code) {
    _bank->delegate->behavStat("piggy_bank", code, stat::DetailPage);
}

}  // namespace actlib
