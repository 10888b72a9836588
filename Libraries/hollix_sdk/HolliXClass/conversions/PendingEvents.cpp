// The events of `UnityEventManager` that wait to be accepted, and their stored forms.

#include <algorithm>

#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

using hollix::statistics::settings;

namespace {

constexpr char SessionsKey[] = "UnityEventsSaveKey_SessionTsLog", RevenueKey[] = "UnityEventsSaveKey_AdRevenueTsLog";
constexpr size_t LongestRevenueText = 2999;
constexpr ptrdiff_t MostSessions = 100;

bool isOwnInstall() {
    return adsource::AdSourceUtils::getInstance()->getCurrentChannel() == "unityads";
}

template <class T>
void eraseFirst(std::vector<T>& list, const T& item) {
    if (const auto found = std::ranges::find(list, item); found != list.end()) list.erase(found);
}

}  // namespace

// ---- Sessions, stored as "1700000000*1700000060*"

void UnityEventManager::setNewEventRecordSession(Text time) {
    if (time.empty() || !isOwnInstall()) return;
    sessionRecords.push_back(time);
    if (std::ssize(sessionRecords) > MostSessions)
        sessionRecords.erase(sessionRecords.begin(), sessionRecords.end() - MostSessions);
    saveUnityEventRecordSession();
}

void UnityEventManager::deleteRecordAboutSession(Text time) {
    if (time.empty()) return;
    eraseFirst(sessionRecords, time);
    saveUnityEventRecordSession();
}

void UnityEventManager::deleteSessionSendingRecord(Text time) {
    if (!time.empty()) eraseFirst(sessionSendingList, time);
}

void UnityEventManager::saveUnityEventRecordSession() const {
    std::string text;
    for (Text time : sessionRecords) text += time + "*";
    settings().set(SessionsKey, text);
}

void UnityEventManager::readUnityEventRecordSession() {
    sessionRecords = split1(settings().getText(SessionsKey), "*");
    if (sessionRecords.back().empty()) sessionRecords.pop_back();
}

// ---- Revenue, stored as "[[1700000000, 0.5], [1700000300, 0.25]]"

void UnityEventManager::setNewEventRecordAdRevenue(int64_t time, float revenue) {
    if (time < 1 || !isOwnInstall()) return;
    adRevenueRecords[time] = revenue;
    saveUnityEventRecordAdRevenue();
}

void UnityEventManager::deleteRecordAboutAdRevenue(int64_t time) {
    if (time < 1) return;
    adRevenueRecords.erase(time);
    saveUnityEventRecordAdRevenue();
}

void UnityEventManager::deleteAdRevenueSendingRecord(int64_t time) {
    if (time > 0) eraseFirst(adRevenueSendingList, time);
}

void UnityEventManager::saveUnityEventRecordAdRevenue() const {
    std::string items;
    for (const auto& [time, revenue] : adRevenueRecords | std::views::reverse) {
        const std::string item = json::Value(json::List{int32_t(time), revenue}).toText(json::Spacing::Blanks);
        std::string more = items.empty() ? item : item + ", " + items;
        if (more.size() + 2 > LongestRevenueText) break;
        items = std::move(more);
    }
    settings().set(RevenueKey, "[" + items + "]");
}

void UnityEventManager::readUnityEventRecordAdRevenue() {
    adRevenueRecords.clear();
    const std::string text = settings().getText(RevenueKey);
    if (text.size() > LongestRevenueText) return;
    const json::Value items = json::parse(text);
    for (const json::Value& item : items.asList()) {
        const json::List& pair = item.asList();
        // One without a time could never be deleted, and would hold up all the others.
        if (pair.size() == 2 && pair[0].asInt() > 0 && pair[1].isNumber())
            adRevenueRecords[pair[0].asInt()] = float(pair[1].asNumber());
    }
}
