/*
 * Stores won days as one list for each month, under the key that `toYearMonthInt` makes. The
 * questions about today read the clock and then take the same path as those about a given date.
 */
#include "daily_sign_in/models/ActivitySignInModel.h"

#include "daily_sign_in/data/DateUtils.h"

namespace dsi_activity {

bool ActivitySignInModel::isSignInToday() const {
    const auto [year, month] = DateUtils::getCurrentYearMonth();
    return isSignIn(year, month, DateUtils::getCurrentDay());
}

bool ActivitySignInModel::isSignIn(const int& year, const int& month, const int& day) const {
    return std::ranges::count(getSignInDays(year, month), day) > 0;
}

bool ActivitySignInModel::signInToday() {
    const auto [year, month] = DateUtils::getCurrentYearMonth();
    return signIn(year, month, DateUtils::getCurrentDay());
}

bool ActivitySignInModel::signIn(const int& year, const int& month, const int& day) {
    // Keeps a day from being listed twice, because `getSignInProgress` counts entries and a
    // duplicate would fill the month too early.
    if (isSignIn(year, month, day)) return false;
    // Creates the list on a month's first win; lookups use `find` and add no months.
    _signInDays[DateUtils::toYearMonthInt(year, month)].push_back(day);
    return true;
}

const std::vector<int>& ActivitySignInModel::getSignInDaysThisMonth() const {
    const auto [year, month] = DateUtils::getCurrentYearMonth();
    return getSignInDays(year, month);
}

const std::vector<int>& ActivitySignInModel::getSignInDays(const int& year, const int& month) const {
    const auto found = _signInDays.find(DateUtils::toYearMonthInt(year, month));
    // Both results outlive the call, so no reference to a temporary is returned.
    return found == _signInDays.end() ? kEmptySignInDays : found->second;
}

float ActivitySignInModel::getSignInProgress(const int& year, const int& month) const {
    return int(getSignInDays(year, month).size()) >= DateUtils::getDaysInMonth(year, month) ? 1 : 0;
}

}  // namespace dsi_activity
