/*
 * Reads the "worthUpdate" and "timeUpdate" objects of a rule, and applies them to the shared
 * data(). getBeSentWorth only reads the worth that a send reports, while the two updateData
 * methods change what is stored. The worth must therefore be asked for before updateData, which
 * may clear or lower it.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/sending/Updates.h"

#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"

namespace ad::event {

namespace {

// In the order of the enumerators; `invalid` has no text of its own.
constexpr const char* WorthUpdates[] = {"minusInterval", "zero", "none"};
constexpr const char* TimeUpdates[] = {"addInterval", "totalPlayTime"};

// A missing "update" and an unknown text both end as `invalid`, which makes updateData do nothing.
template <class Type>
Type updateOf(const json::Object& object, const auto& names) {
    const json::Value* text = findMember(object, "update", Required);
    return text ? named<Type>(names, text->asText(), "【AWE】update设置错误！").value_or(Type::invalid) : Type::invalid;
}

}  // namespace

// `_value` needs `_type`, so `_type` must stay declared before it in the class.
AWEWorthUpdate::AWEWorthUpdate(const json::Object& object)
    : key(takeKey(object, kSendPlatformWorthKey)),
      _type(updateOf<AWEWorthUpdateType>(object, WorthUpdates)),
      _value(_initFloat("value", 0, object, _type == AWEWorthUpdateType::minusInterval)) {}

// With 0.25 dollars unsent and 2 configured, normal gives 0.25, x100 gives 25, multiple 0.5 and
// fixed 2. noSend ends in the default.
float AWEWorthUpdate::getBeSentWorth(AWEWorthSendType type, float configured) const {
    if (key < 0 || _type == AWEWorthUpdateType::invalid) return 0;
    switch (type) {
        case AWEWorthSendType::interval:
            return _value;
        case AWEWorthSendType::normal:
            return data().getUnsendWorthUSD(key);
        case AWEWorthSendType::x100:
            return data().getUnsendWorthUSD(key) * 100;
        case AWEWorthSendType::sumPortion:
            return data().getSumOfTheDailyValueComponentsUSD();
        case AWEWorthSendType::multiple:
            return data().getUnsendWorthUSD(key) * configured;
        case AWEWorthSendType::fixed:
            return configured;
        default:
            return 0;
    }
}

// "none" leaves the worth untouched, so the next send reports it again.
void AWEWorthUpdate::updateData() const {
    if (_type == AWEWorthUpdateType::zero) data().updataWorthClear(key);
    if (_type == AWEWorthUpdateType::minusInterval) data().updataWorthMinusIntervalUSD(key, _value);
}

// The rule gives minutes: 5 becomes 300 seconds. 60.0 makes the product a double, which can't
// overflow an int before it is truncated.
AWETimeUpdate::AWETimeUpdate(const json::Object& object)
    : _key(takeKey(object, kSendPlatformTimeKey)),
      _type(updateOf<AWETimeUpdateType>(object, TimeUpdates)),
      _interval(worth::truncated(60.0 * _initInt("value", 0, object, _type == AWETimeUpdateType::addInterval))) {}

void AWETimeUpdate::updateData() const {
    if (_type == AWETimeUpdateType::totalPlayTime) data().updateTimeStampSec(_key, data().totalGameTimeSec);
    if (_type == AWETimeUpdateType::addInterval)
        data().updateTimeStampSec(_key, base::addClamped(data().getLastTimeStampSec(_key), _interval));
}

}  // namespace ad::event
