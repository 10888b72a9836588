// The numbers of their own choice that game and SDK put into the record of `GTUser`.

#include "base/Log.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

constexpr char Mirror[] = "log_custom_for_gt_use_count", Timer[] = "timerCallback";
constexpr char WrongSlot[] = "CustomInt位置不合法";
// Has to lie within the reserved range, which HXInternalsetCustomInt asserts.
constexpr int GameCountSlot = 22;

bool isSlot(int number) {
    return number >= 1 && number <= GTDataUser::CustomIntCount;
}

bool isReserved(int number) {
    return number >= 20 && number <= 40;
}

// Leaves games the numbers 3 to 19 and 41 to 300.
void checkSlotOfGame(int number) {
    HXASSERT(number >= 3 && number <= 300, WrongSlot);
    HXASSERT(!isReserved(number), "不要使用HX内部CustomInt位置");
}

void note(int number, int value) {
    base::log::info("sdk", "number %d of the player: %d", number, value);
}

// Means the first 24 hours after the install, not the calendar day.
bool isDayOfInstall() {
    return getTime() - HollixFile::getFirstInstallTime() < SecondsPerDay;
}

}  // namespace

/// False when nothing is counted today. A number that is no slot still marks the day.
bool GTUser::setSlot(int number, int value, int lowest) {
    // Comes first because it also marks the day, whatever the number turns out to be.
    if (!playToday()) return false;
    if (number >= lowest && isSlot(number)) _record->customIntSlots[number] = value;
    return true;
}

int GTUser::getCustomInt(int number) const {
    return isSlot(number) ? _record->customIntSlots[number] : 0;
}

int GTUser::slotPlus(int number, int amount) const {
    return base::addClamped(getCustomInt(number), amount);
}

void GTUser::customInt(int number, int value) {
    note(number, value);
    HXASSERT(isSlot(number), "index的范围为【】");
    // The explicit 1 opens the lowest slots too; the other setters keep the default limit.
    if (setSlot(number, value, 1)) _sendDataToServer();
}

void GTUser::setCustomInt(int number, int value) {
    checkSlotOfGame(number);
    if (setSlot(number, value)) _sendDataToServer();
}

// The value waits in memory: it is neither saved nor sent here, and goes along with the next save
// or sending.
void GTUser::setCustomIntAndNoAtOnceSendToServer(int number, int value) {
    checkSlotOfGame(number);
    setSlot(number, value);
}

void GTUser::HXInternalsetCustomInt(int number, int value) {
    HXASSERT(isReserved(number), WrongSlot);
    if (setSlot(number, value)) _sendDataToServer();
}

void GTUser::HXInternalAddCustomIntAndNoSent(int number, int amount) {
    HXASSERT(isReserved(number), WrongSlot);
    // Saved at once but not sent, unlike the setter above.
    if (setSlot(number, slotPlus(number, amount))) _saveToFile();
}

void GTUser::setSlotSoon(int number, int value) {
    // The exchange raises the flag and tells whether it was up already, so several changes in
    // quick succession share one timer. A refused change leaves the flag alone.
    if (!setSlot(number, value) || std::exchange(_record->sendTimerPending, true)) return;
    engine::Scheduler::get().scheduleOnce([this](float dt) { timerCallback(dt); }, this, Timer, 0.016f);
}

void GTUser::timerCallback(float) {
    packToServer();
    engine::Scheduler::get().unschedule(this, Timer);
    // Lowered again so that the next change can start a new timer.
    _record->sendTimerPending = false;
}

void GTUser::_testSendCustomIntForGameCount() {
    if (!HollixAppConfig::getInstance()->isTestOpen(Mirror, true) || !isDayOfInstall()) return;
    scheduleEvery(60, this, Mirror, [this] {
        // Each run copies the count of games into the slot. Once the first 24 hours are over, the
        // timer removes itself.
        if (isDayOfInstall()) return HXInternalsetCustomInt(GameCountSlot, _record->totalUseCount);
        engine::Scheduler::get().unschedule(this, Mirror);
    });
}

// ---- The dictionary

int GTUser::getCustomIntDic(int key, int missing) {
    // Outside the days kept the answer is the fallback, even for a stored key. Asking doesn't mark
    // the day played.
    return _loadCurrentDayIndex() && _record->customIntDic.contains(key) ? _record->customIntDic[key] : missing;
}

void GTUser::updateCustomIntDic(int key, int value, bool send) {
    note(key, value);
    if (!playToday()) return;
    _record->customIntDic[key] = value;
    if (send) _sendDataToServer();
}

void GTUser::updateCustomIntDic(const Counts& values) {
    Counts changes = values;
    // Zeros are left out here, though the overload for a single key stores them: {5: 0, 7: 3}
    // writes only 7. With nothing left, the day isn't marked and nothing is sent.
    std::erase_if(changes, [](const auto& entry) { return entry.second == 0; });
    if (changes.empty() || !playToday()) return;
    for (const auto& [key, value] : changes) _record->customIntDic[key] = value;
    _sendDataToServer();
}

}  // namespace gtuser2
