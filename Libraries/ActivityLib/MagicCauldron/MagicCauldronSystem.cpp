/*
 * Assembles the cauldron from its file, opens its page and keeps the current step on its icon.
 */
#include "ActivityLib/MagicCauldron/MagicCauldronSystem.h"

#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"

namespace actlib {

MagicCauldronSystem* MagicCauldronSystem::create(const std::string& file) {
    return assemble<MagicCauldronSystem, MagicCtlRuntime, MagicConf, MagicUserData>(file);
}

ALBaseEntry* MagicCtlRuntime::createEntry() {
    return makeEntry<MagicCtlEntry>();
}

void MagicCtlRuntime::showDetailPage(Continuation done) {
    open(MagicCtlDetailPage::create(), std::move(done));
}

void MagicCtlEntry::refresh() {
    ALBaseEntry::refresh();
    showStep();
}

void MagicCtlEntry::onNotifyDevelopment(const QuiverNotifyData& told) {
    ALBaseEntry::onNotifyDevelopment(told);
    if (told.name != "绑定入口图标") return;
    // The icon can show nothing before its handle is known, so the step is sent as soon as it
    // arrives as well as on each refresh.
    _entryManager = told.manager;
    showStep();
}

void MagicCtlEntry::showStep() const {
    _entryManager.set("P-curStep", static_cast<MagicCtlRuntime*>(runtime)->data().getStepIndex()).play("刷新");
}

}  // namespace actlib
