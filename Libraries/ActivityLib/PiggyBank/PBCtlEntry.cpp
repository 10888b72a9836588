#include "ActivityLib/PiggyBank/PBCtlEntry.h"

#include "ActivityLib/PiggyBank/PBCtlDetailPage.h"
#include "ActivityLib/PiggyBank/PBSystemData.h"

namespace actlib {

namespace {

constexpr char LandingJob[] = "SCH_Colleccted";

}  // namespace

PBCtlEntry* PBCtlEntry::create(PBSystemData* bank) {
    auto* entry = new PBCtlEntry;
    entry->init(bank);
    return entry;
}

void PBCtlEntry::init(PBSystemData* bank) {
    _bank = bank;
    layer = loadIcon(*bank->conf, guarded(this, [this](const QuiverNotifyData& told) { onNotifyDevelopment(told); }),
                     guarded(this, [this] { show("初始化"); }));
}

void PBCtlEntry::exit() {
    layer = nullptr;
    if (_bank->entry == this) _bank->entry = nullptr;
}

bool PBCtlEntry::show(const char* function) {
    if (!layer) return false;
    layer->setCoderDataVar("P-tIsFull", oneOrZero(_bank->isFull()));
    layer->setCoderDataVar("P-tCoinCnt", std::to_string(_bank->userData->getCoinsGot()));
    return !layer->runBehaviacWhitFunName(function).empty();
}

void PBCtlEntry::refresh() {
    show("刷新");
}

void PBCtlEntry::showCollectAnim(int coins, Continuation done) {
    if (!layer || !layer->getParent()) return run(done);
    _collectCallback = std::move(done);
    layer->setCoderDataVar("P-needTransfer", oneOrZero(_bank->wasFilledLast()));
    layer->setCoderDataVar("P-tCoinsCntCollecting", std::to_string(coins));
    if (!show("收集")) return runOnce(_collectCallback);
    playSound("Act_actpiggy_popup");
    const auto land = [](float) {
        playSound("Act_custombonus_collect");
        vibrateLanding();
    };
    layer->scheduleOnce(land, LandingJob, 1);
}

void PBCtlEntry::skipCollectAnim() {
    if (!layer) return;
    _collectCallback = nullptr;
    layer->unschedule(LandingJob);
    layer->stopAllBehaviacs();
    refresh();
}

void PBCtlEntry::showDetailPage() {
    PBCtlDetailPage::create(_bank, false)->showAt(nullptr);
}

void PBCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    if (told.name == "收集完成") runOnce(_collectCallback);
    if (told.name == "点击" && !isAnyPageOpen()) showDetailPage();
}

}  // namespace actlib
