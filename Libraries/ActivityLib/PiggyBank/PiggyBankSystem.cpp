/*
 * Counts finished levels to fill a coin bank, to let a full one expire and to bring it back after
 * a pause. Setting the delegate puts up the entry, and levels count from then on. levelFinished
 * chooses by the shared PBSystemData: without an entry it cools down, otherwise it fills or
 * expires the bank. Popups are merely flagged there and wait for a call to update.
 */
#include "ActivityLib/PiggyBank/PiggyBankSystem.h"

#include "ActivityLib/PiggyBank/PBCtlDetailPage.h"
#include "ActivityLib/PiggyBank/PBCtlEntry.h"
#include "ActivityLib/PiggyBank/PiggyBankDelegate.h"
#include "base/Clock.h"
#include "base/Numbers.h"

namespace actlib {

PiggyBankSystem* PiggyBankSystem::create(const std::string& configFile) {
    auto* bank = new PiggyBankSystem;
    if (bank->init(configFile)) return bank;
    bank->release();
    return nullptr;
}

bool PiggyBankSystem::init(const std::string& configFile) {
    vornutils::BaseConf* file = EventFile::read(configFile);
    if (!file) return false;
    _data->conf = engine::make<PBConf>(file);
    _data->userData = engine::make<PBUserData>(_data->conf->getKey4UserData());
    PBUserData& stored = *_data->userData;
    _data->active = stored.getTSActivated() > 0;
    stored.correctData();
    // -1 marks a count not yet set. Starting at the full cooldown lets coolDown open the bank
    // without waiting.
    if (stored.getCurCooldownLevel() == -1) stored.setCurCooldownLevel(_data->conf->getCooldownLv());
    return true;
}

// ---- Coming and going

void PiggyBankSystem::setDelegate(PiggyBankDelegate* delegate) {
    _data->delegate = delegate;
    // Covers a player already at or past the starting level; levelFinished covers one who gets
    // there later.
    if (!isActive() && delegate->getMaxLvId() >= _data->conf->getLvid2Activate()) activate();
    addEntry();
    if (isActive() && _data->isFull()) askForPopup();
}

void PiggyBankSystem::activate() {
    _data->userData->activate(int64_t(base::clock::wallSeconds()));
    _data->active = true;
}

void PiggyBankSystem::addEntry() {
    if (!isActive() || _data->entry) return;
    _data->entry = engine::RefPtr<PBCtlEntry>::adopt(PBCtlEntry::create(_data.get()));
    // If the game refuses the layer, the entry is closed again and the event goes inactive.
    if (_data->delegate->addEntry(_data->entry->layer.get())) return;
    _data->entry->exit();
    _data->active = false;
}

void PiggyBankSystem::removeEntry() {
    if (const auto entry = _data->entry) {
        _data->delegate->entryRemoved(entry->layer.get());
        entry->exit();
    }
    _data->active = false;
}

// ---- Levels

void PiggyBankSystem::levelFinished(int level, const std::string& rewardName, int coins) {
    if (!_data->delegate) return;
    const int first = _data->conf->getLvid2Activate();
    if (level == first) activate();
    if (!_data->entry) {
        if (level >= first) coolDown();
    } else if (coins >= 1 && isActive()) {
        _data->userData->getCurLeftLevel() >= _data->conf->getLimitLv() ? expire() : fill(rewardName, coins);
    }
}

void PiggyBankSystem::fill(const std::string& rewardName, int coins) {
    PBUserData& stored = *_data->userData;
    // With a capacity of 100 and 90 inside, 15 coins add 10, and the bank asks for its popup.
    // Later levels find no room, add 0 and raise the count of levels left full, as the filling
    // level did. levelFinished holds that count against the limit.
    const int room = _data->conf->getCapacity() - stored.getCoinsGot(), added = std::min(coins, room);
    if (added == room) {
        if (room > 0) {
            _data->justFilled = true;
            askForPopup();
        }
        stored.setCurLeftLevel(base::addClamped(stored.getCurLeftLevel(), 1));
    }
    _data->delegate->rewardGot(rewardName, added);
    stored.someCoinsGot(added);
}

void PiggyBankSystem::expire() {
    _data->userData->reset();
    _data->entry->refresh();
    // Drops a popup not yet shown, since the bank it was meant for has been reset.
    _needsPopup = _data->justFilled = false;
    removeEntry();
}

void PiggyBankSystem::coolDown() {
    PBUserData& stored = *_data->userData;
    const int waited = stored.getCurCooldownLevel();
    // With a cooldown of 3, a count of 1 goes to 2, then to 3, and the next level opens the bank
    // again.
    if (waited < _data->conf->getCooldownLv()) return stored.setCurCooldownLevel(waited + 1);
    activate();
    stored.reset();
    addEntry();
}

// ---- On the map

void PiggyBankSystem::askForPopup() {
    _needsPopup = true;
    _data->delegate->needUpdate(false);
}

void PiggyBankSystem::showEfxWhileCollectingRes(int coins, Continuation done) {
    if (!_data->entry || coins < 1) return run(done);
    _data->entry->showCollectAnim(coins, std::move(done));
}

void PiggyBankSystem::skipCollectingRes() {
    if (_data->entry) _data->entry->skipCollectAnim();
}

void PiggyBankSystem::update(Continuation done) {
    // The flag is cleared before the page opens, so the call from closeCallback gets through to
    // done, unless another popup was asked for meanwhile.
    if (!std::exchange(_needsPopup, false)) return run(done);
    auto* page = PBCtlDetailPage::create(_data.get(), std::exchange(_data->justFilled, false));
    page->closeCallback = guarded(this, [this, done] { update(done); });
    page->showAt(nullptr);
}

}  // namespace actlib
