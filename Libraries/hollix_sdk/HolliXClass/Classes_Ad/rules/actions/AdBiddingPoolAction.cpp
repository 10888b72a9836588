/*
 * Keeps the units that may bid for each ad type, and the floor of each. The constructor reads the
 * levels, then `update` works out floors and units and indexes the levels by unit id. Bans and
 * prices are answered from that index, so they stay as they were until the next `update`.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdBiddingPoolAction.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"

namespace ad {
namespace {

// A bound that is missing or of an unknown type becomes a fixed floor of 0, so the method is never
// null and `AdBiddingPoolLevel::update` can call it unchecked.
std::shared_ptr<AdBoundPriceMethod> readBound(const json::Value& bound) {
    const auto method = bound.isObject() ? generateBoundPriceMethod(bound["type"].asText(), bound) : nullptr;
    return method ? method : std::make_shared<FIXBoundPrice>(0);
}

AdBiddingPoolLevel readLevel(const json::Value& entry, AdType adType, const AdBiddingPool* pool) {
    mistakes::expect(entry["level"].isNumber(), kBadBiddingPool);
    AdBiddingPoolLevel level{
        .adType = adType, .level = entry["level"].asInt(), .boundPriceMethod = readBound(entry["bound"]), .pool = pool};
    const std::string& source = entry["adid_type"].asText();
    // A ladder unit gets its id only in `update`, since it depends on the floor. An entry of
    // neither kind is reported and keeps an empty id.
    if (source == "biddingpool")
        level.adIdType = AdBiddingPoolLevel::AdIdType::BiddingPool;
    else if (mistakes::expect(source == "fixed" && entry["adid"].isText(), kBadBiddingPool))
        level.adId = entry["adid"].asText();
    return level;
}

}  // namespace

// The floor has to come first, because the ladder is searched with it.
void AdBiddingPoolLevel::update() {
    boundPrice = boundPriceMethod->getBoundPrice();
    if (adIdType == AdIdType::BiddingPool) adId = pool->getAdId(adType, boundPrice);
}

AdBiddingPoolAction::AdBiddingPoolAction(const json::Value& config, const AdBiddingPool* pool)
    : _place(mistakes::Place::current()) {
    _initBiddingPool(config.asObject(), pool);
}

void AdBiddingPoolAction::_initBiddingPool(const json::Object& members, const AdBiddingPool* pool) {
    for (const auto& [name, entries] : members) {
        mistakes::expect(entries.isList(), kBadBiddingPool);
        const auto adType = findNamed(kStringAdTypeMap, name);
        if (!mistakes::expect(adType.has_value(), kUnknownBiddingType)) continue;
        // The type's entry is made by the first level pushed. A type with an empty list therefore
        // counts as not named, and `isBanAdId` lets all its units through.
        for (const json::Value& entry : entries.asList()) _levels[*adType].push_back(readLevel(entry, *adType, pool));
    }
    // These two ids are looked up once and don't move with later updates. Positions count from 0,
    // so 2 is the third cheapest unit. `update` comes last because it needs every level read.
    constexpr AdType reference = AdType::AdType_Interstitial_Facebook_Bid;
    _poolAdIdAt2 = pool->getAdIdByLevel(reference, 2);
    _poolAdIdAt1 = pool->getAdIdByLevel(reference, 1);
    update();
}

// Puts back the place noted at construction, so that a mistake found on the ladder during a later
// update is reported under the rule it belongs to.
void AdBiddingPoolAction::update() {
    const mistakes::Place place(_place);
    // A ladder unit may have changed its id since the last time, and its old id would otherwise
    // stay allowed.
    _levelsByAdId.clear();
    for (auto& [adType, levels] : _levels)
        for (AdBiddingPoolLevel& level : levels) {
            level.update();
            // The index points into the vectors of `_levels`, which must not grow or move
            // afterwards. If two levels have the same id, the later one counts.
            _levelsByAdId[adType][level.adId] = &level;
        }
}

// A type that no level names is not restricted at all. For a named one, every id outside the index
// is banned.
bool AdBiddingPoolAction::isBanAdId(AdType adType, const std::string& adId) const {
    return _levels.contains(adType) && !findLevel(adType, adId);
}

float AdBiddingPoolAction::getBoundPrice(AdType adType, const std::string& adId) const {
    const AdBiddingPoolLevel* level = findLevel(adType, adId);
    if (!level) return 0;
    if (level->level != 2 && level->level != 3) return level->boundPrice;
    // Level 3 is compared with the third unit and level 2 with the second. A level 3 floor of 2
    // against a default worth of 5 gives 5; a floor of 8 stays 8.
    const std::string& reference = level->level == 3 ? _poolAdIdAt2 : _poolAdIdAt1;
    return std::max(level->boundPrice, AdWorthUtils::getInstance()->getBidderDefaultEcpm(reference));
}

const AdBiddingPoolLevel* AdBiddingPoolAction::findLevel(AdType adType, const std::string& adId) const {
    const auto levels = _levelsByAdId.find(adType);
    return levels == _levelsByAdId.end() ? nullptr : findNamed(levels->second, adId).value_or(nullptr);
}

}  // namespace ad
