/*
 * Implements the leaves that depend on a key in the shared data(). The constructors register what
 * the key needs there, such as weights, a range or a sent level, and getResult later reads the
 * key's state back. A negative key marks a leaf that can't hold. AWECWorthLevel is the only one
 * whose getResult also writes.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Keys.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"

namespace ad::event {

bool AWECTimeInterval::getResult(const AdWorthEvent*) {
    if (_key < 0 || _comparison.value < 0) return false;
    // This is time spent playing, not time on the clock, as both numbers count game seconds. The
    // subtraction is done in 64 bits.
    const int64_t seconds = int64_t(data().totalGameTimeSec) - data().getLastTimeStampSec(_key);
    // "value" is in minutes, so 5 is compared as 300 seconds.
    return _comparison.relation.holds(seconds, _comparison.value * 60);
}

bool AWECWorthInterval::getResult(const AdWorthEvent*) {
    return _key >= 0 && _comparison.value >= 0 && _comparison.holds(data().getUnsendWorthUSD(_key));
}

// Without "type" the base is told that the leaf isn't sound, so no key is taken and `_key` is -1.
// The early return then keeps that -1 from being registered below.
AWECWeightWorth::AWECWeightWorth(Parameters parameters) : AWECWorthInterval(parameters, parameters.contains("type")) {
    if (!parameters.contains("type")) {
        report("配置文件版本过时,请升级配置文件", "type");
        return;
    }
    weightedWorthTimeType[_key] = timeTypeOf(parameters);
    for (const auto& [weight, mode] : objectOf("type", parameters, Required))
        data().addWeightKey(_key, weight, mode.asText());
}

// The leaf stores nothing itself: its whole effect is the range that it adds to data(). A bound
// that is absent arrives as -1.
AWECWorthTotalRange::AWECWorthTotalRange(Parameters parameters) {
    const int key = _initInt("key", -1, parameters, Required);
    const float lower = _initFloat("lower", -1, parameters, Required);
    data().addTotalSentRange(key, lower, _initFloat("upper", -1, parameters, Required));
}

AWECWorthLevel::AWECWorthLevel(Parameters parameters) {
    // The thresholds must be loaded before the rules. If they aren't, `_key` stays -1 and
    // getResult is false from then on.
    if (data().worthLevelThresholds.empty()) {
        report(MissingKey, "worthLevels");
        return;
    }
    _key = takeKey(parameters, kConditionWorthKey);
    for (const auto& [country, base] : objectOf("base", parameters, Optional)) _bases[country] = base.asInt();
    data().initV3SendedWorthLevel(_key);
}

// With levels 10, 20 and 50, a base of 15 and nothing sent, 16 cents hold and 20 is stored. The
// leaf then holds again only above 20 cents.
bool AWECWorthLevel::getResult(const AdWorthEvent*) {
    const std::vector<float>& levels = data().worthLevelThresholds;
    if (_key < 0 || levels.empty()) return false;
    // A country without an entry in "base" never holds.
    const auto found = _bases.find(AdWorthUtils::getInstance()->getUserCountry());
    if (found == _bases.end() || found->first.empty()) return false;

    const float base = float(found->second), cents = data().getUnsendWorthUSD(_key) * 100;
    const float sent = data().getV3SendedWorthLevel(_key);
    // The levels must be in ascending order: back() is taken as the highest, and the search below
    // as finding the nearest.
    if (cents <= sent || cents < base || sent >= levels.back()) return false;
    const auto next = std::ranges::find_if(levels, [&](float level) { return level >= base && level > sent; });
    if (next == levels.end()) return false;
    // Asking uses up the level, so a second call with the same worth can answer differently.
    data().setV3SendedWorthLevel(_key, *next);
    return true;
}

}  // namespace ad::event
