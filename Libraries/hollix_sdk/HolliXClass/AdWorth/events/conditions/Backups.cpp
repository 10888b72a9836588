/*
 * Answers two conditions and, as a side effect of a positive answer, moves unsent dollars between
 * a key and its backup. The constructors work out the backup once; getResult first settles whether
 * the condition holds and then touches the worth, so asking is not free of consequences. Where a
 * move changes both keys, one StoredTogether spans the two updates.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Backups.h"

#include "engine/files/StoredTogether.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"

namespace ad::event {

namespace {

std::optional<int> backupOf(int key) {
    // Tested before multiplying: 2147483 still gives 2147483000, but 2147484 would overflow an
    // int. Key 0 would be its own backup, so it is reported as having none; a negative key gives
    // none without a report.
    if (key > 0 && key <= INT32_MAX / 1000) return key * 1000;
    if (key >= 0) report("has no backup", "key " + std::to_string(key));
    return std::nullopt;
}

bool isInUse(int key) {
    if (data().isWorthKeyLoaded(key) || kConditionWorthKey.contains(key)) return true;
    report("不存在的 key!", std::to_string(key));
    return false;
}

}  // namespace

// ---- "special0"

AWECSpecialConditions_0::AWECSpecialConditions_0(Parameters parameters)
    : AWECWorthInterval(parameters, parameters.contains("c1") && parameters.contains("c2")) {
    if (!parameters.contains("c1")) report("没有条件C1", "c1");
    if (!parameters.contains("c2")) report("没有条件C2", "c2");
    _backup = backupOf(_key);
    if (!_backup) return;
    // Once registered, the backup passes isInUse even if no worth is loaded under its number.
    _checkKeyisExist(kConditionWorthKey, *_backup);
    _checkBackUpWorth();
    _merge.emplace(objectOf("c1", parameters, Required), objectOf("c2", parameters, Required));
}

void AWECSpecialConditions_0::_checkBackUpWorth() const {
    // The day of the last login stays what it is all through a run, and a patch may load the rules again.
    static std::map<int, int> dayOfEmptying;
    const int today = getUserDays(TimeType::UTC);
    // INT32_MIN stands for a backup not yet emptied in this run. Once today is noted, loading the
    // rules again leaves alone what has gathered since.
    if (!isNewLoginDay() || worth::valueOf(dayOfEmptying, *_backup, INT32_MIN) == today) return;
    dayOfEmptying[*_backup] = today;
    data().updataWorthClear(*_backup);
}

bool AWECSpecialConditions_0::getResult(const AdWorthEvent* event) {
    if (!AWECWorthInterval::getResult(event)) return false;
    // _merge is set only where _backup is, so the backup can be used unchecked. Its amount must be
    // read before it is cleared: 0.25 under key 5 and 0.5 under key 5000 make 0.75 under key 5.
    if (_merge && _merge->isDue()) {
        const engine::StoredTogether together;
        data().updataUnsendWorthUSD(_key, data().getUnsendWorthUSD(_key) + data().getUnsendWorthUSD(*_backup));
        data().updataWorthClear(*_backup);
    }
    return true;
}

AWECSpecialConditions_0::Merge::Merge(Parameters first, Parameters second)
    : first(first), second(second), firstShows(first, -1, "v"), leastShare(_initFloat("v", -1, second, Required)) {}

bool AWECSpecialConditions_0::Merge::isDue() const {
    const int today = getUserDays(TimeType::UTC);
    if (today < second.start || today > second.end) return false;
    const int shows = first.countShows(), laterShows = second.countShows();
    // 30 shows in the first window and 20 in the second give a share of 1.5, enough for a "v" of
    // 1.5 or less. Without later shows there is nothing to divide by, and one earlier show is
    // enough.
    return firstShows.holds(shows) && (laterShows == 0 ? shows > 0 : float(shows) / float(laterShows) >= leastShare);
}

AWECSpecialConditions_0::Window::Window(Parameters parameters)
    : start(_initInt("s", -1, parameters, Required)), end(_initInt("e", -1, parameters, Required)) {}

int AWECSpecialConditions_0::Window::countShows() const {
    // The query runs to the start of the day after "end", so that this day is covered too. The sum
    // is made in 64 bits, as "end" may be the highest int.
    return HollixAdStatistics::getInstance()->queryInterVideoShowCount(_getTimeStamp(start), _getTimeStamp(end + 1ll));
}

int AWECSpecialConditions_0::_getTimeStamp(int64_t day) {
    using hollix::statistics::SecondsPerDay;
    const int firstLaunch = HollixFile::getInstance()->getFirstLaunchSec();
    // Day 0 begins with the first launch itself. For others the division drops the time of day:
    // after a launch at second 200000, in day 2 of the epoch, day 3 begins at (2 + 3) * 86400 =
    // 432000.
    return day == 0 ? firstLaunch : worth::truncated(double(firstLaunch / SecondsPerDay + day) * SecondsPerDay);
}

// ---- "replenishWorth"

AWECReplenishWorth::AWECReplenishWorth(Parameters parameters)
    : _key(_initInt("key", -1, parameters, Required)),
      _backup(backupOf(_key)),
      _condition(AWECombinedCondition::ofMember("condition", parameters)),
      _active(AWECombinedCondition::ofMember("active", parameters)) {
    if (!_condition) report(MissingKey, "condition");
    if (!_active) report(MissingKey, "active");
}

bool AWECReplenishWorth::getResult(const AdWorthEvent* event) {
    // Looked up at each call, since conditions built after this one may still register keys.
    // Without a backup the key is simply asked twice.
    if (!_condition || !_active || _key < 0 || !isInUse(_key) || !isInUse(_backup.value_or(_key))) return false;
    if (!_condition->getResult(event)) return false;
    if (!_backup) return true;

    // Both amounts are read before "active" is asked, because its conditions may change stored
    // worth. With 2 under the key and 5 under the backup, the key is set to 5 if "active" holds;
    // otherwise 2 is taken off the backup.
    const float own = data().getUnsendWorthUSD(_key), saved = data().getUnsendWorthUSD(*_backup);
    if (_active->getResult(event)) {
        const engine::StoredTogether together;
        data().updataUnsendWorthUSD(_key, saved);
        data().updataWorthClear(*_backup);
    } else {
        data().updataWorthMinusIntervalUSD(*_backup, own);
    }
    return true;
}

}  // namespace ad::event
