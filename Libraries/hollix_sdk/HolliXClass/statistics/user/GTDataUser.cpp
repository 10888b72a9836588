/*
 * Loads the player's record from the settings and turns it into JSON text again. Loading and
 * writing use the same keys, and a table of fields serves both for the plain numbers. Each day is
 * kept as an object together with its finished line: changeDay hands out the object and drops the
 * line, and lineOf builds it again when it is next needed. So a save formats anew only the days
 * that were touched since the last one.
 */
#include "hollix_sdk/HolliXClass/statistics/user/GTDataUser.h"

#include <algorithm>

#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/AdFigures.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace gtuser2 {

using namespace hollix::statistics;

namespace {

// The ad figures take consecutive keys of the dictionary from here on.
constexpr int FirstAdFigure = 18;

// A new number needs only a row here to be both stored and loaded. Changing a key loses the value
// stored under the old one.
constexpr std::pair<const char*, int GTDataUser::*> Numbers[] = {
    {"firstLoginTime", &GTDataUser::firstLoginTime}, {"totalMin", &GTDataUser::totalMin},
    {"totalUseCount", &GTDataUser::totalUseCount},   {"totalAdShow", &GTDataUser::totalAdShow},
    {"firstPayLv", &GTDataUser::firstPayLv},         {"totalPayCount", &GTDataUser::totalPayCount},
    {"totalCostGem", &GTDataUser::totalCostGem},     {"gemCount", &GTDataUser::gemCount},
};

std::string slotKey(int number) {
    return "customInt" + int2String(number);
}

// Entries 1 → 5 and 2 → 7 become "1:5|2:7".
std::string writeDictionary(const std::map<int, int>& entries) {
    return join(entries, '|', [](const auto& entry) { return GTFormat("%d:%d", entry.first, entry.second); });
}

// An empty text splits into one part without a colon and so gives no entries. Of a repeated key
// the first value stays: "3:4|3:9" gives 4.
std::map<int, int> readDictionary(const std::string& text) {
    std::map<int, int> entries;
    for (const std::string& part : split1(text, "|"))
        if (const auto pieces = split1(part, ":"); pieces.size() >= 2)
            entries.emplace(string2Int(pieces[0]), string2Int(pieces[1]));
    return entries;
}

}  // namespace

// The facts about app and device are asked for anew at each start, and the loading below doesn't
// overwrite them.
bool GTDataUser::init() {
    languageCode = HollixUserData::getCurrentLanguageCode();
    packageName = HollixPlatform::getPackageName();
    firstAppVersion = HollixUserData::getFirstAppVersion();
    appVersion = HollixPlatform::getAppVersion();
    deviceName = HollixPlatform::getDeviceName();
    deviceResolution = HollixPlatform::getDeviceResolution();
    androidVersion = HollixPlatform::getAndroidVersion();
    maxLevel = HollixUserData::getMaxLevel();
    loadAllLocalData();
    return true;
}

void GTDataUser::loadAllLocalData() {
    // Both ids are set before the stored text is looked at, so a record that begins anew has them
    // too.
    deviceId = DeviceIdUtils::getDeviceId();
    randomUUID = HollixFile::getInstance()->getRandomUUID();
    const std::string text = settings().getText(Key);
    const json::Value stored = json::parse(text);
    // Covers a new player as well as a text that can't be read; only the second is worth a
    // warning. The first login is then now, which makes today day 0.
    if (!stored.isObject()) {
        if (!text.empty()) base::log::warning("sdk", "the player's record can't be read, and begins anew");
        firstLoginTime = getTime();
        return;
    }

    // A missing or empty line leaves the day without an object, so that day() still answers null
    // for it.
    for (int index = 0; index < DayCount; ++index)
        if (const std::string& line = stored[int2String(index)].asText(); !line.empty()) changeDay(index).init(line);
    // Taken over only when there is one count for each day. A longer list would be written past
    // the end of the array.
    if (const auto counts = split1(stored["submit"].asText(), ","); counts.size() == DayCount)
        std::ranges::transform(counts, submitCounts.begin(), string2Int);
    for (const auto& [key, field] : Numbers) this->*field = stored[key].asInt();
    // Slots are numbered from 1, in the stored keys as well: the first is "customInt1".
    for (int number = 1; number <= CustomIntCount; ++number) customIntSlots[number] = stored[slotKey(number)].asInt();
    dbg = stored["dbg"].asText();
    totalPay = finiteOrZero(float(stored["totalPay"].asNumber()));
    props = readDictionary(stored["props"].asText());
    customIntDic = readDictionary(stored["customInts"].asText());
}

// Not const, because writing also brings the ad figures in the dictionary up to date and fills in
// missing day lines.
std::string GTDataUser::toJsonString() {
    json::Object stored{
        {"submit", joinNumbers(submitCounts)},
        {"deviceId", deviceId},
        {"randomUUID", randomUUID},
        {"dbg", dbg},
        {"totalPay", totalPay},
        {"props", getPropsString()},
        {"customInts", getCustomIntsString()},
    };
    // Days without an object are left out of the text altogether.
    for (int index = 0; index < DayCount; ++index)
        if (day(index)) stored[int2String(index)] = lineOf(index);
    for (const auto& [key, field] : Numbers) stored[key] = this->*field;
    for (int number = 1; number <= CustomIntCount; ++number) stored[slotKey(number)] = customIntSlots[number];
    return json::Value(std::move(stored)).toText();
}

std::string GTDataUser::getPropsString() const {
    return writeDictionary(props);
}

std::string GTDataUser::getCustomIntsString() {
    // Done before the writing, so that current ad figures replace those loaded from the last save.
    _fillCustomIntDicWithAdWorthDatas();
    return writeDictionary(customIntDic);
}

void GTDataUser::_fillCustomIntDicWithAdWorthDatas() {
    // Keys go up in the order of the figures: three of them would take 18, 19 and 20, whatever
    // stood there before.
    for (int key = FirstAdFigure; int figure : adFigures()) customIntDic[key++] = figure;
    // Comes second, so its figure wins where both use the same key.
    for (const auto& [key, figure] : ad::AdWorthStatistic::getInstance()->statisticMap()) customIntDic[key] = figure;
}

// ---- Days

const GTDataDay* GTDataUser::day(int index) const {
    // An index out of range is answered with null here, while the two methods below throw through
    // at().
    return index >= 0 && index < DayCount ? _days[index].day.get() : nullptr;
}

GTDataDay& GTDataUser::changeDay(int index) {
    Slot& slot = _days.at(index);
    if (!slot.day) slot.day = base::make<GTDataDay>();
    // The cached line no longer fits once the caller changes the day. Change it before lineOf is
    // called again, or the old text is cached once more; ask anew for each later change.
    slot.line.reset();
    return *slot.day;
}

const std::string& GTDataUser::lineOf(int index) {
    Slot& slot = _days.at(index);
    // An unplayed day is cached as an empty text, which differs from no line at all. The reference
    // returned holds until changeDay is called for the same day.
    if (!slot.line) slot.line = slot.day ? slot.day->toJsonString() : "";
    return *slot.line;
}

}  // namespace gtuser2
