/*
 * Keeps one change of an item's count, or one purchase, as numbers under short keys, an amount and
 * a list of ids. A new record takes the circumstances of the moment and the next number of its
 * kind, while one read from text keeps the values it was stored with. toJson writes the same keys
 * again and adds the current ids of device and player, which reading ignores. The type of the
 * amount tells the two kinds apart.
 */
#include "hollix_sdk/HolliXClass/statistics/user/GTDataChange.h"

#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

template <class Amount>
constexpr bool IsPurchase = std::floating_point<Amount>;

// Writing and reading both go through this key, so they can't drift apart.
template <class Amount>
constexpr const char* AmountKey = IsPurchase<Amount> ? "pm" : "pc";

}  // namespace

template <class Amount>
GTDataChange<Amount>* GTDataChange<Amount>::create(int source, int id, Amount amount, std::vector<int> parts, int first,
                                                   int second, int level, int dayIndex, int playSeconds,
                                                   int firstLoginTime) {
    auto* record = new GTDataChange;
    // The pool holds the record from here on, so a caller that wants to keep it has to take a
    // reference of its own.
    record->autorelease();
    record->init(source, id, amount, std::move(parts), first, second, level, dayIndex, playSeconds, firstLoginTime);
    return record;
}

template <class Amount>
GTDataChange<Amount>* GTDataChange<Amount>::create(const std::string& text) {
    auto* record = new GTDataChange;
    record->autorelease();
    // No delete is needed on failure, since the record already belongs to the pool.
    return record->init(text) ? record : nullptr;
}

template <class Amount>
bool GTDataChange<Amount>::init(int source, int id, Amount amount, std::vector<int> parts, int first, int second,
                                int level, int dayIndex, int playSeconds, int firstLoginTime) {
    // The time played is kept in whole minutes, so 150 seconds become 2. Every call uses up an
    // automatic number, whether or not the record is kept.
    _numbers = {
        {"pltid", source},
        {"pid", id},
        {"ci1", first},
        {"ci2", second},
        {"lsl", level},
        {"cdi", dayIndex},
        {"ptm", playSeconds / 60},
        {"flt", firstLoginTime},
        {"cml", HollixUserData::getMaxLevel()},
        {"lth", HollixPlatform::getLocalTimeZoneHour()},
        {"pt", getTime()},
        {"ai", _newAutoIndex()},
    };
    _amount = amount;
    _parts = std::move(parts);
    return true;
}

template <class Amount>
bool GTDataChange<Amount>::init(const std::string& text) {
    std::string error;
    const json::Value stored = json::parse(text, &error);
    if (!error.empty()) return false;
    // These must be the keys that the other init fills; one left out here would be lost when a
    // record is read back.
    for (const char* key : {"pltid", "pid", "ci1", "ci2", "lsl", "cdi", "ptm", "flt", "cml", "lth", "pt", "ai"})
        _numbers[key] = stored[key].asInt();
    const json::Value& amount = stored[AmountKey<Amount>];
    _amount = Amount(IsPurchase<Amount> ? amount.asNumber() : amount.asInt());
    // Adds to the list, so this is for a fresh record, as create makes it.
    for (const json::Value& part : stored["gais"].asList()) _parts.push_back(part.asInt());
    return true;
}

template <class Amount>
json::Object GTDataChange<Amount>::toJson() const {
    // Works on a copy, so the ids added below don't get into the record itself.
    json::Object record = _numbers;
    record[AmountKey<Amount>] = _amount;
    record["gais"] = json::Value(_parts);
    record["deviceId"] = DeviceIdUtils::getDeviceId();
    record["randomUUID"] = HollixFile::getInstance()->getRandomUUID();
    return record;
}

template <class Amount>
int GTDataChange<Amount>::_newAutoIndex() {
    // Purchases and items count separately. The new number is stored at once, so the sequence goes
    // on after a restart.
    const char* key = IsPurchase<Amount> ? "user_data_gt_autIndex_purchase_202" : "user_data_gt_autIndex_prop_202";
    const int index = base::addClamped(settings().getInt(key), 1);
    settings().set(key, index);
    return index;
}

// The templates are defined in this file, so other files can link only against the types named
// here.
template class GTDataChange<int>;
template class GTDataChange<float>;

}  // namespace gtuser2
