/*
 * Holds the declared ad units and answers questions about them by selecting units and adding up
 * their sums. The figures themselves lie in `AdWorthDataUtils`; here are only the units'
 * properties, joined to the figures by ad id. A query starts from all units, narrows them by
 * format, network or level, and then sums the rest or picks the one of highest priority. The units
 * have to be inserted before the queries by kind find anything, while the overall totals don't
 * depend on them.
 */
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"

namespace ad {

using namespace worth;

namespace {

constexpr int Unknown = 999;

/// By the number of units: how many of them are high, and how many middle. The others are low.
constexpr std::pair<size_t, size_t> Splits[] = {
    {0, 0}, {0, 1}, {0, 1}, {1, 1}, {1, 1}, {2, 2}, {2, 2}, {2, 2}, {3, 2}, {2, 3}, {2, 4},
    {3, 4}, {4, 4}, {4, 4}, {5, 4}, {5, 5}, {5, 5}, {5, 6}, {6, 6}, {6, 6}, {6, 7},
};

const AdWorthDataUtils& sums() {
    return *AdWorthDataUtils::getInstance();
}

bool isHouseAd(const AdIdInfo* unit) {
    return unit->adType == AdType::AdType_Native_Hollix;
}

// Thousands stand for the network and hundreds for the format: an admob banner of priority 5 gives
// 5 + 1000 + 100 = 1105. A network or format that isn't listed adds 0, and "facebook" and "hollix"
// share a code.
int codeOf(const AdIdInfo& unit) {
    using enum AdShowType;
    static const std::map<std::string, int> networks = {{"admob", 1000}, {"facebook", 2000}, {"hollix", 2000}};
    static const std::map<AdShowType, int> formats = {{Banner, 100}, {Interstitial, 200}, {Video, 300}};
    return base::addClamped(unit.priority, valueOf(networks, unit.platform) + valueOf(formats, unit.showType));
}

}  // namespace

AdWorthStatistic* AdWorthStatistic::getInstance() {
    static auto* statistic = new AdWorthStatistic;
    return statistic;
}

// The id given as the key wins over the one inside `info`. It is moved only in the second step,
// since the first still needs it for the lookup.
void AdWorthStatistic::insertValueToMap(std::string adId, AdIdInfo& info) {
    AdIdInfo& unit = _units[adId] = std::move(info);
    unit.adId = std::move(adId);
}

// ---- One unit

const AdIdInfo* AdWorthStatistic::getAdIdInfo(Text adId) const {
    // The pointer leads into the map. It outlasts the insertion of other units, but not `init()`,
    // and inserting the same id again changes what it points to.
    const auto found = _units.find(adId);
    return found == _units.end() ? nullptr : &found->second;
}

int AdWorthStatistic::getPriority(Text adId) const {
    const AdIdInfo* unit = getAdIdInfo(adId);
    return unit ? unit->priority : -1;
}

int AdWorthStatistic::getAdTypeByAdKey(Text adId) const {
    const AdIdInfo* unit = getAdIdInfo(adId);
    return unit ? int(unit->adType) : Unknown;
}

int AdWorthStatistic::adInterstitialAdWorthType(Text adId, bool exceptHollix) const {
    const AdIdInfo* unit = getAdIdInfo(adId);
    return !unit || (exceptHollix && isHouseAd(unit)) ? Unknown : int(unit->showType);
}

// Low is also the answer for whatever is in neither of the two upper groups: an unknown id,
// another format, a house ad, or an interstitial ranked below the twentieth.
int AdWorthStatistic::adInterstitialAdWorthLevel(Text adId) const {
    for (const AdWorthLevel level : {AdWorthLevel::Middle, AdWorthLevel::High})
        if (std::ranges::count(_filte(all(), AdShowType::Interstitial, level), getAdIdInfo(adId))) return int(level);
    return int(AdWorthLevel::Low);
}

// ---- Sums

int AdWorthStatistic::adShow_All() const {
    return sums().getUserTotalAdShow();
}

int AdWorthStatistic::adShow_Max(AdShowType type, Text platform) const {
    return sums().getUserTotalAdShowForKey(_maxPrioritySdkId(all(type, platform)));
}

int AdWorthStatistic::adInterstitialShowNum(AdWorthLevel level) const {
    return _sumAdShowFromMap(_filte(all(), AdShowType::Interstitial, level));
}

float AdWorthStatistic::adWorth_All() const {
    return sums().getUserTotalAdWorth();
}

float AdWorthStatistic::adWorth_Max(AdShowType type, Text platform) const {
    return sums().getUserTotalAdWorthForAdKey(_maxPrioritySdkId(all(type, platform)));
}

std::map<int, int> AdWorthStatistic::statisticMap() const {
    std::map<int, int> figures;
    for (const auto& [adId, unit] : _units) {
        const int code = codeOf(unit);
        // With the code 1105 from above, the shows lie under 11105 and the worth under 21105; a
        // worth of 0.25 is entered as 250.
        figures[base::addClamped(code, 10000)] = sums().getUserTotalAdShowForKey(adId);
        figures[base::addClamped(code, 20000)] = truncated(sums().getUserTotalAdWorthForAdKey(adId) * 1000.f);
    }
    return figures;
}

int AdWorthStatistic::_sumAdShowFromMap(const Selection& units) {
    int sum = 0;
    for (const AdIdInfo* unit : units) increase(sum, sums().getUserTotalAdShowForKey(unit->adId));
    return sum;
}

float AdWorthStatistic::_sumAdWorthFromMap(const Selection& units) {
    float sum = 0;
    for (const AdIdInfo* unit : units) sum += sums().getUserTotalAdWorthForAdKey(unit->adId);
    return sum;
}

// ---- Selections

AdWorthStatistic::Selection AdWorthStatistic::all() const {
    // The selection holds pointers into `_units` and owns nothing, so it is meant for use within
    // one query and not for keeping. Walking the map gives the order of ids, on which the handling
    // of ties below relies.
    Selection units;
    for (const auto& [adId, unit] : _units) units.push_back(&unit);
    return units;
}

AdWorthStatistic::Selection AdWorthStatistic::_filte(Selection units, AdShowType type) {
    std::erase_if(units, [&](const AdIdInfo* unit) { return unit->showType != type; });
    return units;
}

AdWorthStatistic::Selection AdWorthStatistic::_filte(Selection units, Text platform) {
    std::erase_if(units, [&](const AdIdInfo* unit) { return unit->platform != platform; });
    return units;
}

AdWorthStatistic::Selection AdWorthStatistic::_filteExceptHollix(Selection units, AdShowType type) {
    std::erase_if(units, isHouseAd);
    return _filte(std::move(units), type);
}

// Ranks the units of a format without house ads and cuts out one level. Eight units meet the row
// {3, 2}: the first three are high, the next two middle, the last three low.
AdWorthStatistic::Selection AdWorthStatistic::_filte(Selection units, AdShowType type, AdWorthLevel level) {
    units = _filteExceptHollix(std::move(units), type);
    // Stable, so that units of equal priority stay in the order of their ids and don't change
    // level from one call to the next.
    std::ranges::stable_sort(units, std::greater(), &AdIdInfo::priority);
    // The table has 21 rows, for 0 to 20 units, so this cut keeps the index within it. The numbers
    // of a row may not add up to more than its index, or the iterators below would pass the end.
    units.resize(std::min(units.size(), std::size(Splits) - 1));
    const auto [high, middle] = Splits[units.size()];
    const auto firstMiddle = units.begin() + high, firstLow = firstMiddle + middle;
    switch (level) {
        case AdWorthLevel::High:
            return {units.begin(), firstMiddle};
        case AdWorthLevel::Middle:
            return {firstMiddle, firstLow};
        case AdWorthLevel::Low:
            return {firstLow, units.end()};
    }
    return {};
}

std::string AdWorthStatistic::_maxPrioritySdkId(const Selection& units) {
    // Among equal priorities the first is taken, which is the one with the smallest id. An empty
    // selection gives "", as does one in which no priority is above INT32_MIN.
    const auto best = std::ranges::max_element(units, {}, &AdIdInfo::priority);
    return best == units.end() || (*best)->priority == INT32_MIN ? "" : (*best)->adId;
}

}  // namespace ad
