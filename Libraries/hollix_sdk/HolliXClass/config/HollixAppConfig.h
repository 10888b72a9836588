#pragma once

#include <memory>
#include <set>
#include <string>

/// The settings of this build, from "app.txt": sections of keys, whose names compare without case. What is missing or
/// doesn't read as its type answers a default. The file is read once, so any thread may ask.
class HollixAppConfig {
    using Text = const std::string&;

public:
    /// The first call reads the file, and has the phone report one that is missing or of another version.
    static HollixAppConfig* getInstance();

    // ---- Any key. The section "" is what stands before the first.

    std::string getConfigStringValue(Text section, Text key, Text missing = "") const;
    bool getConfigBoolValue(Text section, Text key, bool missing = false) const;
    long getConfigLongValue(Text section, Text key, long missing = 0) const;
    double getConfigDoubleValue(Text section, Text key, double missing = 0) const;
    bool isSectionOpenBool(Text section, Text key) const { return getConfigBoolValue(section, key); }

    // ---- Servers, by their key in the section "hosts"

    /// As it is written: a name, perhaps with a port.
    std::string getHost(Text name) const { return getConfigStringValue("hosts", name); }
    /// Ready for a path to be appended, with `scheme` in front unless the setting brings its own. "" for no host.
    std::string getHostAddress(Text name, Text scheme = "http://") const;
    std::string getHotUpdateHost() const { return getConfigStringValue("hot_update", "host"); }

    // ---- The application, and switches for tests

    std::string getAppType() const { return getConfigStringValue("app", "type", "iaa"); }
    bool isInitSDK(Text name) const { return getConfigBoolValue("init_sdk", name); }
    std::string getTiktokAppId() const { return getConfigStringValue("init_sdk", "tiktok_app_id"); }
    std::string getTiktokTTAppId() const { return getConfigStringValue("init_sdk", "tiktok_tt_app_id"); }
    bool isEventOpen(Text key, bool missing) const { return getConfigBoolValue("event_config", key, missing); }
    bool isTestOpen(Text key, bool missing) const { return getConfigBoolValue("is_test_open", key, missing); }
    long getTestInt(Text key) const { return getConfigLongValue("is_test_open", key); }
    std::string getTestString(Text key) const { return getConfigStringValue("is_test_open", key); }

    // ---- Ads

    bool isUseAdSdk() const { return getConfigBoolValue("ad", "isUseAdSdk", true); }
    std::set<int> getAdTestGroup() const;
    std::string getADIDx8x16() const { return getConfigStringValue("adidx8x16", "adIDStr"); }
    float getBannerRefreshTime(Text key) const { return getFloat("banner_refresh_time", key, 50); }
    bool isRefreshFacebookAd() const { return getConfigBoolValue("FacebookBid", "isRefreshFacebook"); }
    float getFacebookRefreshTime() const { return getFloat("FacebookBid", "refreshTime", 50); }
    std::string getUsercentricsRulesetID() const { return getConfigStringValue("GDPR", "ruleset_id", BuiltInRuleset); }
    long getGDPRMinLevel() const { return getConfigLongValue("GDPR", "min_banner_show_level", 1); }

    // ---- Prices and bids

    float getBannerMinPrice() const { return getFloat("min_price", "banner"); }
    float getInterstitialMinPrice() const { return getFloat("min_price", "interstitial"); }
    float getVideoMinPrice() const { return getFloat("min_price", "video"); }
    float getFacebookInterstitialMinPrice() const { return getFloat("min_price", "facebook_interstitial"); }
    float useMinPriceThreshold() const { return getFloat("min_price", "use_min_price_threshold"); }
    bool forceUseMinPrice() const { return getConfigBoolValue("min_price", "force_use_min_price"); }
    std::string getFirebaseProjectId() const { return getConfigStringValue(Bids, "firebase_project_id"); }
    std::string getAdmobBidHost() const { return getConfigStringValue(Bids, "vorn_server_host"); }
    std::string getAdmobBidPath() const { return getConfigStringValue(Bids, "s2s_bidding_path"); }
    long getBindSpecialWaterfallRatio() const { return getConfigLongValue(Bids, "bind_special_waterfall_ratio", 100); }

    // ---- The cloud's event log

    bool isLoggingOpen(bool missing = false) const { return getConfigBoolValue(Log, "isOpen", missing); }
    bool isLoggingFilterOrNot(bool missing = false) const { return getConfigBoolValue(Log, "FilterOrNot", missing); }
    std::string getLoggingProjectId() const { return getConfigStringValue(Log, "project_id"); }
    std::string getLoggingType() const { return getConfigStringValue(Log, "type"); }
    std::string getLoggingTokenUrl() const { return getConfigStringValue(Log, "token_url"); }

    // ---- Where installs come from

    bool isRequestGoogleS2S() const { return getConfigBoolValue("gs2s", "isRequestGoogleS2S"); }
    // The phone reports an empty one while `isRequestGoogleS2S` is on.
    std::string getGoogleS2SDeviceToken() const;
    std::string getGoogleS2SLinkId() const;
    /// The first version of the game that looked for it. It is fixed for good when first asked for, on the main thread.
    int getAdSourceStartAppVersion();
    int getAdSourceStartUseEventAppVersion() { return getAdSourceStartAppVersion(); }

private:
    static constexpr char Bids[] = "s2s_bidding", Log[] = "VornGoolgLog", BuiltInRuleset[] = "sample-ruleset";
    struct Document;

    HollixAppConfig();
    ~HollixAppConfig();
    void init();
    float getFloat(Text section, Text key, float missing = 0) const;
    std::string getConversionKey(Text key, Text complaint) const;

    std::unique_ptr<Document> _document;
    int _adSourceStartAppVersion = -1;
};
