/*
 * Decides from the server's time whether a daily claim or a return reward is due. lookAtDate sets
 * the flags and _checkTime, checkTimeNeedPopup passes the need on to the delegate, and update or
 * showPage then opens what is owed. Claims are stored with _checkTime, not the current time, so
 * they belong to the day that was checked.
 */
#include "ActivityLib/DailyReward/DailyRewardSystem.h"

#include <chrono>

#include "ActivityLib/DailyReward/DailyRewardCtlRuntime.h"
#include "ActivityLib/DailyReward/DailyRewardDelegate.h"
#include "base/Clock.h"

namespace actlib {

namespace {

using std::chrono::sys_days;

sys_days dateOf(int64_t time) {
    const std::tm local = base::clock::toLocal(double(time));
    // tm counts years from 1900 and months from 0.
    return std::chrono::year(local.tm_year + 1900) / (local.tm_mon + 1) / local.tm_mday;
}

/// Weeks begin on Sunday.
bool isNewWeek(sys_days last, sys_days today) {
    using std::chrono::weekday;
    // From Friday (5) to Tuesday (2) the weekday falls, so a week has begun; from Monday to
    // Wednesday it has not. Gaps of 7 days or more are caught by the count, as the weekday may
    // rise across them.
    return (today - last).count() > 6 || weekday(last).c_encoding() > weekday(today).c_encoding();
}

}  // namespace

DailyRewardSystem* DailyRewardSystem::create(const std::string& configFile) {
    return assemble<DailyRewardSystem, DailyRewardCtlRuntime, DailyConf, DailyUserData>(configFile);
}

DailyRewardCtlRuntime& DailyRewardSystem::calendar() const {
    return static_cast<DailyRewardCtlRuntime&>(*runtime);
}

void DailyRewardSystem::init(bool entryOnLeft) {
    ALBaseSystem::init(entryOnLeft);
    checkTimeNeedPopup();
}

void DailyRewardSystem::levelFinished(int level, bool won, bool doubled, const Collected& collected) {
    ALBaseSystem::levelFinished(level, won, doubled, collected);
    checkTimeNeedPopup();
}

// ---- The day

void DailyRewardSystem::checkTimeNeedPopup() {
    if (!isActive()) return;
    lookAtDate();
    if (_checkTime < 1) return;
    needClaimPage(_isNewDay || _hasReturned);
    if (_isNewDay || _hasReturned) runtime->delegate->needUpdate(false);
}

void DailyRewardSystem::lookAtDate() {
    _daysAway = 0;
    _checkTime = serverTime();
    // Without a server time the two flags keep their earlier values, and canClaim is false.
    if (_checkTime < 1) return;

    DailyUserData& claims = calendar().claims();
    const int64_t last = std::max<int64_t>(claims.getLastPopupTime(), 0);
    if (last > 0) _daysAway = int((_checkTime - last) / 86400);
    // A return reward stored later than the last daily claim already covers this absence. The next
    // daily claim makes a new one possible.
    _hasReturned = _daysAway > calendar().days().getReturnRewardDay(1) && claims.getLastLoginTime4Return() <= last;
    _isNewDay = dateOf(last) != dateOf(_checkTime);
    // Unfinished weeks start over at the first plate; the long track keeps its count.
    if (_isNewDay && isNewWeek(dateOf(last), dateOf(_checkTime))) claims.updateLastLoginDay(0);
}

bool DailyRewardSystem::hasClaimReward() const {
    const int64_t last = calendar().claims().getLastPopupTime();
    return last > 0 && dateOf(last) == dateOf(_checkTime);
}

void DailyRewardSystem::savePopupTime() {
    calendar().claims().setLastPopupTime(_checkTime);
}

void DailyRewardSystem::saveReturnPopupTime() {
    calendar().claims().setLastLoginTime4Return(_checkTime);
}

// ---- On the map

void DailyRewardSystem::update(Continuation done) {
    ALBaseSystem::update(guarded(this, [this, done] { showWhatIsOwed(done); }));
}

void DailyRewardSystem::showWhatIsOwed(Continuation done) {
    // Clears the flag first, so that the update after the popup goes on to the calendar rather
    // than to the same reward.
    if (std::exchange(_hasReturned, false)) {
        needClaimPage(_isNewDay);
        const auto reached = [this](int tier) { return int(_daysAway > calendar().days().getReturnRewardDay(tier)); };
        // Each threshold passed adds one. With thresholds of 3 and 7 days, 5 days away give tier 1
        // and 8 days tier 2.
        return calendar().showClaimPopup(std::max(reached(1) + reached(2), 1), [this, done] { update(done); });
    }
    _isNewDay ? showPage(std::move(done)) : run(done);
}

void DailyRewardSystem::showPage(Continuation done) {
    // Looks again, since the day may have changed since the last check. This can find a return
    // reward too, which then goes first and leads back here by way of update.
    lookAtDate();
    if (_hasReturned) return showWhatIsOwed(std::move(done));
    _isNewDay = false;
    needClaimPage(false);
    calendar().openCalendar(std::move(done));
}

void DailyRewardSystem::needClaimPage(bool need) {
    // DailyRewardDelegate derives virtually from its base, which rules out a static_cast. A
    // delegate of another kind is passed over.
    if (auto* delegate = dynamic_cast<DailyRewardDelegate*>(runtime->delegate)) delegate->setNeedPopupClaimPage(need);
}

}  // namespace actlib
