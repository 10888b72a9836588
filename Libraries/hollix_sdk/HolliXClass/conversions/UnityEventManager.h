#pragma once

#include <cstdint>
#include <map>
#include <sstream>
#include <string>
#include <vector>

/// Times are seconds since 1970.
struct SessionEvent_st {
    std::string adId;
    int32_t trackingEnabled = 0;
    std::string platform;
    std::string storeId;
    int64_t ts = 0;
    int64_t installTs = 0;
    int32_t wasConversionAttributed = 0;
};

struct PurchaseEvent_st {
    std::string adId;
    int32_t trackingEnabled = 0;
    std::string platform;
    std::string storeId;
    float value = 0;
    std::string currency;
    int64_t ts = 0;
    int64_t installTs = 0;
    int32_t wasConversionAttributed = 0;
};

/// Tells an ad network of the sessions and the ad revenue of the installs that it has brought. An event stays stored
/// until the network has accepted it.
class UnityEventManager {
    using Text = const std::string&;

public:
    static constexpr char InstallTimeKey[] = "UnityEventsSaveKey_InstallTime";

    static UnityEventManager* GetUnityEventManager();

    /// The network's names for this install. Nothing is sent without all three.
    void SaveActData(Text campaignId, Text gamerId, Text gameId);

    // ---- Sessions

    /// Records one that begins now, and sends it. Nothing without an advertising id.
    void SendSessionEventByAuto();
    /// Sends those again that are stored and not under way.
    void scanUnityEventLogSend();
    void SendSessionEvent(const SessionEvent_st* event);
    std::string FormatSessionUrl(const SessionEvent_st* event) const;

    // ---- Revenue

    /// The worth of one shown ad, as the price of a thousand.
    void UnityPurchaseEventCountEcpm(float worth);
    /// From now on that becomes an event, 300 s after the last at the earliest. Every 3 s the oldest is sent.
    static void scanUnityEventRevenue();
    void SendAdRevenueEvent(const PurchaseEvent_st* event);
    std::string FormatAdRevenueUrl(const PurchaseEvent_st* event) const;

    // ---- What waits to be accepted

    // New ones are taken only when the install's channel is "unityads".
    /// The newest hundred stay: each level sends them all again.
    void setNewEventRecordSession(Text time);
    void setNewEventRecordAdRevenue(int64_t time, float revenue);
    void deleteRecordAboutSession(Text time);
    void deleteRecordAboutAdRevenue(int64_t time);
    /// That event is no longer under way.
    void deleteSessionSendingRecord(Text time);
    void deleteAdRevenueSendingRecord(int64_t time);

    void saveUnityEventRecordSession() const;
    void readUnityEventRecordSession();
    /// As many of the newest as fit 2,999 characters.
    void saveUnityEventRecordAdRevenue() const;
    void readUnityEventRecordAdRevenue();

    /// Every step passes here, for a debugger to stop at.
    static void UnityS2SSendLog(Text line) {}
    /// Passes "step_user_now" on to it, and what `more` adds.
    static void trace(Text step, Text more = "");

private:
    UnityEventManager();

    void closeRevenueWindow();
    void sendOldestRevenue();
    bool maySend(Text kind, const void* event) const;
    std::string formatUrl(const auto& event, Text ownParameters) const;

    int32_t adRevenueOldTime;  ///< When the last window was closed.
    float adRevenueEcpmCount;  ///< What has been shown since.
    std::string eventsUrl, campaignId, gameRid, gameId;
    std::map<int64_t, float> adRevenueRecords;
    std::vector<std::string> sessionRecords;
    std::vector<int64_t> adRevenueSendingList;
    std::vector<std::string> sessionSendingList;
};

/// As a stream writes it, with so many significant digits.
template <class Number>
std::string to_string_with_precision(Number value, int digits) {
    std::ostringstream text;
    text.imbue(std::locale::classic());
    text.precision(digits);
    text << value;
    return text.str();
}

template <class Number>
std::string to_string_unityonly(Number value) {
    return to_string_with_precision(value, 6);
}
