/*
 * Keeps the sums of shows and worth in memory and writes them through to the settings. They are
 * loaded once, when the single instance is built, and from then on each show changes memory first
 * and the stored copy right after. Readers are answered from memory alone.
 */
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"

namespace ad {

using namespace worth;

namespace {

constexpr char WorthKey[] = "adwdu_213_adType", TotalWorthKey[] = "adwdu_213_total";
constexpr char ShowsKey[] = "adwdu_213_adType_adShow", TotalShowsKey[] = "adwdu_213_total_adShow";

}  // namespace

AdWorthDataUtils* AdWorthDataUtils::getInstance() {
    static auto* sums = new AdWorthDataUtils;
    return sums;
}

// The totals are stored on their own and not added up from the tables, so whoever changes a table
// must change its total too.
void AdWorthDataUtils::_readLocalData() {
    _worth = numbersOf(storedTable(WorthKey));
    _totalWorth = settings().getFloat(TotalWorthKey);
    const json::Value shows = storedTable(ShowsKey);
    for (const auto& [adKey, count] : shows.asObject()) _shows[adKey] = count.asInt();
    _totalShows = settings().getInt(TotalShowsKey);
}

// The worth is added undivided, as the price of a thousand shows: two shows at 5 make 10, which is
// a cent by `PerDollar`. A worth of 0 still counts as a show.
void AdWorthDataUtils::addUserTotalAdWorthForAdType(const std::string& adKey, float worth) {
    _worth[adKey] += worth;
    storeTable(WorthKey, _worth);
    _totalWorth += worth;
    settings().set(TotalWorthKey, _totalWorth);
    UnityEventManager::GetUnityEventManager()->UnityPurchaseEventCountEcpm(worth);

    increase(_shows[adKey]);
    storeTable(ShowsKey, _shows);
    increase(_totalShows);
    settings().set(TotalShowsKey, _totalShows);

    event::AdWorthEventDataUtils& events = *event::AdWorthEventDataUtils::getInstance();
    events.addUserOldTotalAdWorthNum(worth);
    events.countAdshowNumForEvent();
}

float AdWorthDataUtils::getUserTotalAdWorthForAdKey(const std::string& adKey) const {
    // An unknown unit gives 0 and, unlike with `[]`, gets no entry.
    return valueOf(_worth, adKey);
}

int AdWorthDataUtils::getUserTotalAdShowForKey(const std::string& adKey) const {
    return valueOf(_shows, adKey);
}

}  // namespace ad
