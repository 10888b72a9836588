#pragma once

#include <string>

#include "hollix_sdk/HolliXClass/AdSource/AdSource.h"

class AdMobResponseEvent;

namespace adsource {

/// Finds out where the install came from: it asks all who may know, reports each answer, and keeps the best.
class AdSourceUtils : public base::Ref {
    using Text = const std::string&;

public:
    static AdSourceUtils* getInstance();

    /// Starts the look-ups that are still open. An install from before attribution takes no part.
    void requestAllSource();
    /// The conversion "first_open", whose answer may name a campaign. At most four times in a launch. While it waits
    /// for the advertising id, that is looked for anew.
    void callGoogleS2SAPI();

    // ---- The best answer so far; empty without one

    std::string getCurrentChannel() const { return _maxPrioritySource->channel; }
    std::string getCurrentSubChannelFrom() const { return _maxPrioritySource->subChannelFrom; }
    std::string getCurrentSubChannelCreative() const { return _maxPrioritySource->subChannelCreative; }
    std::string getCurrentCountry() const { return _maxPrioritySource->country; }
    std::string getCountryCode() const { return getCurrentCountry(); }
    float getCurrentPrice() const { return _maxPrioritySource->price; }
    ChannelPlatform getChannelPlatform() const { return _maxPrioritySource->getChannelPlatform(); }

    // ---- Answers

    void platformCallback_onGoogleReferrerApiGot(Text referrer);
    void platformCallback_onGoogleReferrerBroadcastGot(Text referrer);
    void platformCallback_onFacebookApiGot(Text referrer);
    void platformCallback_onFacebookContentProvider(Text campaignId, Text subChannelFrom);
    /// From any thread: it only posts.
    static void platformCallback_adJustCallBack(Text channel, Text subChannelFrom, Text subChannelCreative,
                                                float price);
    void googleS2SAPICallback(AdMobResponseEvent* response);
    /// Where each of them ends. On a tie the earlier record stays the best.
    void receiveAdSource(Text tag, AdSource* source);

    // ---- The maker's gateways. Each needs the advertising id, and does nothing while its last request is under way.

    /// Asks which campaign has brought this device.
    void callS2SApi();
    /// Says, once, that a better source than that answer was found.
    void ignoreS2SUser();
    /// Reports the records, when there is something new.
    void sendLogs();

    // ---- For trials

    /// Keeps the record, however it compares.
    void debugSetAdSource(AdSource* source);
    // `init` reads the best record anew.
    bool init();
    void __unitTestRereadCurrentMax() { init(); }
    void __testcase() {}

private:
    AdSourceUtils() { init(); }

    static bool _isNeedUpdateSource(const AdSource* source, const AdSource* kept);
    bool _updateMaxPrioritySource(AdSource* source);
    void keep(AdSource* source);
    void announceKept() const;
    void takeS2SAnswer(Text answer);
    void takeReportAnswer(Text answer);

    bool _isLogSendPending = false;  ///< The report that is under way is out of date.
    base::RefPtr<AdSource> _maxPrioritySource;
    int _googleS2SCallbackCount = 0;
};

/// Says what the record should hold, through the assertion that does nothing.
void __unitTestAdSource(const AdSource* source, AdSourceFromType kind, const std::string& channel,
                        const std::string& subChannelFrom, const std::string& subChannelCreative,
                        const std::string& country, float price);

}  // namespace adsource
