#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "base/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "json/Value.h"

namespace ad {

/// Knows the player's country and what each ad unit is worth, and books every ad that is shown.
class AdWorthUtils : public base::Ref {
    using Text = const std::string&;

public:
    static AdWorthUtils* getInstance();

    /// Both seek the country and load the prices anew.
    void refreshOnCountryChanged(Text country) { _init(); }
    void refreshOnAdStrategyChanged() { _init(); }

    // ---- The country: that of the install's source, or else what the maker's service says of the address

    /// Empty while it isn't known; then each call looks for it.
    std::string getUserCountry();
    /// Calls at once when it is known, or else when it will be.
    void getCountry(const std::function<void(std::string)>& callback);

    // ---- Prices of a thousand shows

    /// The first that there is: a bidder's price, the network's, a fixed one, a downloaded or shipped one, and one of
    /// those last for what follows the key's first "_". Or else 0.
    float getEcpmForAdKey(Text adKey) const;
    float getRealEcpmForAdKey(Text adKey) const;
    float getStaticEcpmForAdKey(Text adKey) const;
    /// -1 for a price point that isn't known.
    float getAmazonPrice(Text pricePoint) const;
    /// In the player's country; 0 for a unit that doesn't bid.
    float getBidderDefaultEcpm(Text adKey) const;
    /// The bidder's default price, or the rules' floor where it is higher.
    float getFacebookBoundPrice(AdType adType, AdShowType showType, Text adKey) const;

    /// What comes is stored, and wins over the shipped prices from then on.
    void readEcpmFromServer();
    void setEcpmForAdKey(Text adKey, float ecpm);
    /// What a network tells of a unit holds for this launch.
    void gotRealEcpm(Text adKey, float ecpm) { _realEcpm[adKey] = ecpm; }
    void gotNetworkInfo(Text adKey, Text info) { _networkInfo[adKey] = info; }

    // ---- Shows

    /// Adds one show to all sums, and reports it. A price that is negative or not finite counts as 0.
    void hasDisplayPlacementWithPrice(Text adKey, AdType adType, Text adTypeName, float price);
    void hasDisplayPlacement(Text adKey, AdType adType, Text adTypeName);
    /// The placement that shows this unit's format now, "banner" or "Unknown".
    std::string getAdShowTimingString(Text adKey) const;

private:
    using Prices = std::map<std::string, float>;

    // Prices.cpp
    void _initAmazonCmp();
    void _initStaticEcpm();
    void _init();
    static json::Value _readFromServerSaved();
    static json::Value _readWholeConfigFromApp();
    static json::Value _readFromApp(const json::Value& whole) { return whole["prices"]; }
    void _parseJsonObject(const json::Value& prices);
    void _compareWithBuiltInData(const json::Value& shipped);
    void _parseBidderDefaultEcpm(const json::Value& whole);
    void takeDownload(Text body);

    // Country.cpp
    void _readCountry();
    void _getCountryFromIp1();
    void _onCountryReallyChanged(Text country);

    // Booking.cpp
    static void _sendFacebookEncrptedCPMToVornServer(Text encryptedCpm);
    static void _sendFirebaseGoogleAROTestEvent(Text adKey, AdType adType, float price, Text timing);

    std::string _country;
    std::vector<std::function<void(std::string)>> _countryCallbacks;
    Prices _realEcpm, _staticEcpm, _ecpm, _bidderDefaultEcpm, _amazonPrices;
    std::map<std::string, std::string> _networkInfo;
};

}  // namespace ad
