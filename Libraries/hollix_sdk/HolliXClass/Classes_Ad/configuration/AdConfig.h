#pragma once

#include <functional>
#include <string>

#include "json/Value.h"

namespace ad {

/// The algorithm that plans floor prices: by parameters, or by a model.
enum AdStrategyType : int { AdStrategyDC = 1, AdStrategyRC = 2 };

/// What is settled before any ad loads: which ad file counts, how floor prices are planned, and the player's consent.
/// Remote configuration comes before "app.txt".
class AdConfig {
    using Text = const std::string&;

public:
    // ---- The choices. They change in the first two of these only.

    static void initAdConfig();
    static void reloadAdConfig();
    static std::string getAdConfigFileName() { return _adFileName; }
    static bool isAdmobMediation() { return _mediation == "amm"; }
    /// Has the phone report a file that was written for another application.
    static void checkAdConfigPackageName(Text package, Text fileName);

    static inline std::string _mediation = "inhouse";
    static inline std::string _adFileName = "ad.json";
    static inline bool _isDynamic = false;        ///< Floor prices are planned.
    static inline bool _isStaticForever = false;  ///< No choice changes any more.
    static inline bool _useSpecialBind = false;
    static inline int _dyPricingAlgorithm = AdStrategyRC;
    static inline int _dyPricingAlgoRunType = 2;
    static inline std::string _nowAdStrategyStr;  ///< Such as "static" or "dynamic_rc_3".
    static inline std::string _facebookAppId;

    // ---- Their single steps

    /// One player in twenty keeps "ad.json" and static prices for good.
    static void _checkIsStaticForever();
    static void _loadMediationType();
    static int _readAdPreloadAlgorithm();
    static int _readAdPreloadAlgorithmRuntype();

    // ---- A fetch stores what the next load will choose, and reports the differences; see RemoteUpdate.cpp

    static void _updateMediationType() { _sendMediationTypeUpdatedEvent(); }
    static void configDownloadCompletedCallback(int version, bool success);

    // ---- Consent, which itself lies with the host; see Consent.cpp

    static void initGDPR();
    /// Asks the player where the country demands it, from a certain level on. Ads start when that is answered or not
    /// needed, after 10 s without a country, or after 180 s without an answer.
    static void autoCheckPrivacyBanner(int level);
    static void updateGDPRConsentCallBack();
    /// Whether the player's country grants a say; false while it isn't known.
    static bool shouldShowGDPR();
    static void manualShowGDPRBanner();
    static bool isEUCountry(Text country);
    static bool needsGDPRConsent(Text country) { return isEUCountry(country) || country == "BR"; }
    static void setGDPRDialogFinished(bool finished) { _gdprDialogFinished = finished; }
    /// Never calls back on this platform.
    static void canShowATT(const std::function<void()>& allowed);
    static void setDebugMode(bool on);

private:
    static constexpr char AlgorithmKey[] = "VornDypricingAlgoType", RunTypeKey[] = "VornDypricingAlgoRunType";

    static void _checkAdmobBidUseSpecialBind();
    static bool _loadMediationTypeFromRemoteConfig(std::string& mediation, bool& isDynamic, std::string& file);
    static bool _loadMediationTypeFromAppConfig(std::string& mediation, bool& isDynamic, std::string& file);
    static bool _loadMediationTypeFromAppConfigInSection(Text section, std::string& mediation, bool& isDynamic,
                                                         std::string& file);
    static void _loadAdStrategy();
    static void _setAlgrithmString();

    static void _fetchFinished();
    // True when it has begun a download, whose end is then the update's.
    static bool _updateAdLoadStrategy();
    static bool _setDyPricingAlgo(const json::Value& root, const json::Value& entry);
    static bool _prepareDownload(const json::Value& files);
    static void _setDyPricingAlgoRuntype(const json::Value& entry);
    static void endUpdate();
    static void _sendMediationTypeUpdatedEvent();
    static void _sendUpdateEndEvent();

    static inline bool _isDownloading = false;
    static inline std::string _rulesetID;
    static inline int _minBannerLevel = -1;
    static inline bool _privacyBannerChecked = false, _gdprDialogFinished = false, _isGetCountryTimeOut = false;
};

}  // namespace ad
