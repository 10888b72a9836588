#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/conversions/AdMobEvents.h"

/// Reports conversions from server to server: for each it looks up the true time, sends it, and reads the answer.
class AdMobNetWork {
    using Text = const std::string&;

public:
    /// The arguments of the first call hold for good. Null is empty.
    static AdMobNetWork* getInstance(const char* devToken, const char* linkId);

    /// The completion is called once, later. Requests may overlap.
    void SendAdMobEvent(const AdMobRequestEvent& event, Text appVersion, Text osVersion, Text advertisingId,
                        AdMobCompletion completion);

private:
    struct Pending {
        AdMobRequestEvent event;
        std::string appVersion, osVersion, advertisingId;
        AdMobCompletion completion;
    };

    AdMobNetWork(std::string devToken, std::string linkId);

    /// `service` counts through those that know the time.
    void GetUnixTimeAndIP(int number, size_t service = 0);
    /// False when the reply is no JSON.
    bool PaseTimeSeverData(Text reply, size_t service, int number);
    std::string queryOf(const Pending& request, int time) const;
    void SendS2SRequest(Text url, AdMobCompletion completion, int number);

    const std::string _devToken, _linkId;
    int _requestCount = 0;
    std::map<int, Pending> _pending;  ///< By number, while the time is looked up.
};
