// What `AdWorthEventUtils` hands to the host: the queue for Facebook, and the ways to Adjust and TikTok.

#include "engine/files/Files.h"
#include "engine/files/StoredTogether.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventUtils.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad::event {

using namespace worth;

namespace {

// The queue is stored as three lists, and the entries at one position make up one event. They must
// be written and read together.
constexpr char IndexesKey[] = "eventIndexVectorSaveKey_list";
constexpr char ValuesKey[] = "eventSendWorthFloatSaveKey_list";
constexpr char NamesKey[] = "eventCustomEventName_list";
constexpr char Separator = '*';

// The list must have been written with the same separator.
template <class Number>
std::vector<Number> storedNumbers(const char* key) {
    std::vector<Number> numbers;
    string2Vector(numbers, settings().getText(key), Separator);
    return numbers;
}

/// Whole, blanks and all.
std::vector<std::string> storedNames() {
    // An empty text gives no names at all, not one empty name.
    std::vector<std::string> names;
    std::istringstream text(settings().getText(NamesKey));
    for (std::string name; std::getline(text, name, Separator);) names.push_back(name);
    return names;
}

// The list must not be empty, since front() is undefined then. The item is moved out before its
// place is erased.
template <class T>
T takeFirst(std::vector<T>& items) {
    T first = std::move(items.front());
    items.erase(items.begin());
    return first;
}

}  // namespace

// Adds to all three lists at once, which keeps their positions in step. Events leave in the order
// they came in.
void AdWorthEventUtils::enqueue(int idx, float value, Text name) {
    eventIndexVector.push_back(idx);
    eventSendWorthFloatVector.push_back(value);
    eventCustomEventNameVector.push_back(name);
    if (_ticks) _saveEventIndexVector();  // Or else nothing ever leaves, and what is stored would only grow.
}

// Sends the oldest event, one for each call, and does nothing on an empty queue. All three fronts
// are taken before the kind is looked at, or else the lists would shift against each other.
void AdWorthEventUtils::_sendFackBookEvent() {
    if (eventIndexVector.empty()) return;
    const int idx = takeFirst(eventIndexVector);
    const float value = takeFirst(eventSendWorthFloatVector);
    const std::string name = takeFirst(eventCustomEventNameVector);
    // The name matters only for CustomEvent; for another index the number alone tells the host
    // what to log.
    if (idx != CustomEvent)
        HollixPlatform::UserAdWorthEventAllIn1(idx, value);
    else if (name == "FACEBOOK_IAA_EVENT")
        HollixPlatform::sendFacebookIAAEvent(value);
    else
        HollixPlatform::UserLogCustomerEvent(name, value, {});
    // Saved after the hand-over: should the app end in between, the stored lists still hold the
    // event and it goes out again instead of getting lost.
    _saveEventIndexVector();
}

// Cleans a copy of the names, since a separator inside one would split it in two on reading. "a*b"
// is stored as "a_b", while the queue in memory keeps "a*b" until it is read back.
void AdWorthEventUtils::_saveEventIndexVector() const {
    std::vector<std::string> names = eventCustomEventNameVector;
    for (std::string& name : names) std::ranges::replace(name, Separator, '_');
    const engine::StoredTogether together;
    settings().set(IndexesKey, vector2StringNoParen(eventIndexVector, Separator));
    settings().set(ValuesKey, vector2StringNoParen(eventSendWorthFloatVector, Separator));
    settings().set(NamesKey, vector2StringNoParen(names, Separator));
    settings().flush();
}

// Replaces what is in memory, so events that were queued but not saved are gone after it. The
// check at the end makes the lists equally long before one is taken from them.
void AdWorthEventUtils::_readEventIndexVector() {
    eventIndexVector = storedNumbers<int>(IndexesKey);
    eventSendWorthFloatVector = storedNumbers<float>(ValuesKey);
    eventCustomEventNameVector = storedNames();
    _checkFacebookEventVector();
}

// The list of indexes decides how long the queue is; the other two are fitted to it, and the
// result is saved. Lists that match are left alone, without a write.
void AdWorthEventUtils::_checkFacebookEventVector() {
    const size_t length = eventIndexVector.size();
    if (eventSendWorthFloatVector.size() == length && eventCustomEventNameVector.size() == length) return;
    if (eventSendWorthFloatVector.size() != length) {
        // The values that there are belong to the purchases.
        std::vector<float> values = std::exchange(eventSendWorthFloatVector, {});
        // With purchases at the first and third of three places and a single stored value of 5,
        // the values become 5, 0, 0. Values left over are dropped.
        for (const int idx : eventIndexVector)
            eventSendWorthFloatVector.push_back(idx == FacebookPurchase && !values.empty() ? takeFirst(values) : 0);
    }
    // Cuts surplus names and fills up missing ones. getline yields no item after a final
    // separator, so an empty last name is missing here, too.
    eventCustomEventNameVector.resize(length, NoName);
    _saveEventIndexVector();
}

// ---- Adjust and TikTok

void AdWorthEventUtils::_readAdJustConfigFromFile() {
    const json::Value tokens = json::parse(engine::Files::get().readText("adjust_name_token_map.json"));
    // A name that is already in the map gets the token from the file; names the file lacks keep
    // theirs.
    for (const auto& [name, token] : tokens.asObject()) adjustNameTokenMap[name] = token.asText();
}

std::string AdWorthEventUtils::getAdjustEventTokenWithName(Text name) const {
    return valueOf(adjustNameTokenMap, name);
}

void AdWorthEventUtils::sendAdJustEvent(Text token, float value) {
    HollixPlatform::sendAdjustPriceEvent(token, value);
}

void AdWorthEventUtils::sendTiktokEvent(Text name, float value) {
    HollixPlatform::sendTiktokEvent(name, value);
}

}  // namespace ad::event
