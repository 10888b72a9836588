/*
 * Keeps the player's days: logins and seconds for each day, one bit for each day of return, and
 * the spare values, all stored with the host as text. load() runs the import first, because it
 * fills the very keys that are read after it and sets the first login day from which intervals are
 * counted. Later changes go to memory and to the store together, so a restart finds the same
 * state.
 */
#include "hollix_sdk/HolliXClass/statistics/reports/RetentionDays.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

using namespace hollix::statistics;
using Host = HollixPlatform;

namespace {

constexpr char ReturnsKey[] = "VORNReturnArray", IntSparesKey[] = "VORNIntSpare", TextSparesKey[] = "VORNStringSpare";
constexpr char LastLoginKey[] = "ReturnLastLoginDay", IntervalKey[] = "ReturnIntervalLoginDay2";
constexpr char ImportedKey[] = "c999_ifod";
// 320 days are ten words of 32 bits, the size of the return array.
constexpr int WordBits = 32, LastBitDay = 320, ImportedDays = 400;

/// All zeros, and false, unless there are just so many.
template <size_t Count>
bool readNumbers(const char* key, std::array<int, Count>& numbers) {
    numbers = {};
    const auto pieces = split1(Host::getStringForKey(key), ",");
    if (pieces.size() == Count) std::ranges::transform(pieces, numbers.begin(), string2Int);
    return pieces.size() == Count;
}

bool isUnset(const char* key) {
    return Host::getStringForKey(key).empty();
}

/// The host kept each of these under a key of its own.
template <size_t Count>
void importNumbers(const std::string& prefix, const char* key) {
    std::array<int, Count> numbers;
    // The index is appended to the prefix, so ten numbers come from the keys ending in 0 to 9.
    for (int index = 0; int& number : numbers) number = Host::getIntForKey(prefix + int2String(index++), 0);
    if (isUnset(key)) Host::setStringForKey(key, joinNumbers(numbers));
}

}  // namespace

int RetentionDays::today() {
    // Integer division: the number goes up by one whenever getTime passes a multiple of
    // SecondsPerDay.
    return getTime() / SecondsPerDay;
}

void RetentionDays::load() {
    initRetainedFromPlatformDataAndroid();
    initNumForDay();
    initSecondsForDay();
    _intervalLoginDay = Host::getIntForKey(IntervalKey, 0);
    _lastLoginDay = Host::getLongForKey(LastLoginKey, 0);
    initReturnArray();
    saveReturnArray();
    initStringSpareList();
    initIntSpareList();
}

int RetentionDays::getCurIntervalLoginDay() const {
    // An unknown first login day gives 0, and so does a clock that stands before that day.
    return _clientLoginDay == 0 ? 0 : std::max(getIntervalLoginDayForDay(today()), 0);
}

void RetentionDays::setLastLoginDay(int day) {
    _lastLoginDay = day;
    Host::setLongForKey(LastLoginKey, day);
}

// ---- Logins and seconds

void RetentionDays::DayCounts::load() {
    std::string error;
    const json::Value stored = json::parse(Host::getStringForKey(key), &error);
    // Text that cannot be parsed leaves the counts as they are.
    if (error.empty()) counts = stored.asObject();
}

void RetentionDays::DayCounts::save() const {
    Host::setStringForKey(key, json::Value(counts).toText(json::Spacing::Blanks));
}

void RetentionDays::DayCounts::add(int day, int amount) {
    // A day without an entry starts from 0. The whole table is written each time, so no count
    // waits for a later save.
    counts[int2String(day)] = base::addClamped(at(day), amount);
    save();
}

// Looks the day up with find, since [] would leave an empty entry for each day asked about.
int RetentionDays::DayCounts::at(int day) const {
    const auto entry = counts.find(int2String(day));
    return entry == counts.end() ? 0 : entry->second.asInt();
}

// ---- Returns

void RetentionDays::initReturnArray() {
    // A text with the wrong number of pieces is replaced by ten zeros, so the next read succeeds.
    if (!readNumbers(ReturnsKey, _returnArray)) saveReturnArray();
}

void RetentionDays::saveReturnArray() const {
    Host::setStringForKey(ReturnsKey, joinNumbers(_returnArray));
}

// Reloads the bits from the store if all words up to the given day are zero in memory, or if the
// day is below -30. Day 32 looks at (32 - 1) / 32 + 1 = 1 word, day 33 at 2. The clamp keeps the
// count between 1 and 10.
void RetentionDays::freshReturnArray(int intervalDay) {
    const int words = (std::clamp(intervalDay, 1, LastBitDay) - 1) / WordBits + 1;
    if (intervalDay < -30 || std::count(_returnArray.begin(), _returnArray.begin() + words, 0) == words)
        initReturnArray();
}

void RetentionDays::createReturnArray() {
    const int day = std::min(getCurIntervalLoginDay(), LastBitDay);
    if (day < 1) return;
    freshReturnArray(_intervalLoginDay);
    // Days only move forward: a second call on the same day, or a clock set back, changes nothing.
    // From day 320 on this also ends the marking.
    if (day <= _intervalLoginDay) return;
    // Day 40 sets bit 39 % 32 = 7 in word 39 / 32 = 1. The shift is unsigned because day 32 needs
    // the top bit, which makes the stored number negative.
    _returnArray[(day - 1) / WordBits] |= int(1u << (day - 1) % WordBits);
    saveReturnArray();
    // The day is stored after the bits. If the app stops in between, the next call sets the same
    // bit again and loses nothing.
    _intervalLoginDay = day;
    Host::setIntForKey(IntervalKey, day);
}

// ---- Spares

void RetentionDays::initIntSpareList() {
    readNumbers(IntSparesKey, _intSpares);
}

void RetentionDays::saveIntSpareList() const {
    Host::setStringForKey(IntSparesKey, joinNumbers(_intSpares));
}

void RetentionDays::initStringSpareList() {
    const json::Value stored = json::parse(Host::getStringForKey(TextSparesKey));
    for (size_t index = 0; std::string & spare : _stringSpares) spare = stored[index++].asText();
}

void RetentionDays::saveStringSpareList() const {
    Host::setStringForKey(TextSparesKey, json::Value(_stringSpares).toText());
}

// ---- The import. It fills only keys that are still empty, and counts as done when all is stored.

bool RetentionDays::beginImport(int hostVersion, int hostLoginDay) {
    // Version and first login day are taken from the host on every run; the result only tells
    // whether the tables still have to be copied.
    if (hostVersion >= 1) {
        _firstVersionCode = hostVersion;
        _clientLoginDay = hostLoginDay;
        return !Host::getBoolForKey(ImportedKey);
    }
    endImport();
    _firstVersionCode = HollixFile::getInstance()->getFirstVersionCode();
    // A first login day that is already known is kept.
    if (_clientLoginDay == 0) _clientLoginDay = HollixFile::getInstance()->getFirstLaunchSec() / SecondsPerDay;
    return false;
}

void RetentionDays::endImport() {
    Host::setBoolForKey(ImportedKey, true);
}

void RetentionDays::initRetainedFromPlatformDataAndroid() {
    if (!beginImport(Host::getIntForKey("ReturnFirstVersionCode", 0), Host::getLongForKey("ReturnClientLoginDay2", 0)))
        return;
    for (auto [days, prefix] : {std::pair(&_useSecForDay, "ReturnUseTime_"), {&_loginNumForDay, "ReturnLoginDay_"}}) {
        // A table that is already stored is passed over, so an import that was cut short can run
        // again without replacing it.
        if (!isUnset(days->key)) continue;
        // Covers today and the 399 days before. Zeros are left out, as a missing day reads as 0
        // anyway.
        for (int ago = 0; ago < ImportedDays; ++ago) {
            const std::string day = int2String(today() - ago);
            if (const int count = Host::getIntForKey(prefix + day, 0); count >= 1) days->counts[day] = count;
        }
        days->save();
    }
    importNumbers<10>("ReturnUnitLoginDay2_", ReturnsKey);
    importNumbers<5>("Return_IntSpareList_", IntSparesKey);
    if (isUnset(TextSparesKey)) {
        for (int index = 0; std::string & spare : _stringSpares)
            spare = Host::getStringForKey("Return_StringSpareList_" + int2String(index++));
        saveStringSpareList();
    }
    endImport();
}

// Here each table is one JSON object with days as its keys, so it is copied entry by entry, zeros
// included. If the text is no object, that table is skipped and the other is still tried.
void RetentionDays::importFromIOS() {
    if (!beginImport(Host::getIntForKey("VORNFirstVersion", 0), int(Host::getIOSDateForKey("VORNFirstDate")))) return;
    for (auto [days, key] : {std::pair(&_useSecForDay, "VORNSecForDays"), {&_loginNumForDay, "VORNNumForDays"}}) {
        const json::Value counts = json::parse(Host::getStringForKey(key));
        if (!counts.isObject() || !isUnset(days->key)) continue;
        for (const auto& [day, count] : counts.asObject()) days->counts[day] = string2Int(count.asText());
        days->save();
    }
    endImport();
}
