#pragma once

#include <cstdint>
#include <string>

struct SessionEvent_st {
    std::string adId;
    int32_t trackingEnabled = 0;
    std::string platform;
    std::string storeId;
    int64_t ts = 0;
    int64_t installTs = 0;
    int32_t wasConversionAttributed = 0;
};

/// Stand-in: tells an ad network of the sessions and the revenue of its installs.
class UnityEventManager {
public:
    static UnityEventManager* GetUnityEventManager() {
        static UnityEventManager instance;
        return &instance;
    }

    void setNewEventRecordSession(const std::string& time) {}
    void SendSessionEvent(SessionEvent_st* event) {}
    void scanUnityEventLogSend() {}
    void scanUnityEventRevenue() {}
    static void UnityS2SSendLog(const std::string& line) {}
};
