#pragma once

#include <list>
#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/HollixAd/HollixInterstitialAd.h"

/// How the player came to a house ad.
enum class HollixAdType : int { Interstitial = 0, Icon = 1, TableView = 2 };

/// Knows the catalogue of each position where a house ad may come as an interstitial. A position without one of its own
/// has that of the position "0". Nothing is sent before the device's id is known.
class HollixAdController {
    using Text = const std::string&;

public:
    static HollixAdController* getInstance();

    /// Placement ids by position. The phone complains when "0" is not among them.
    void init(const std::map<std::string, std::string>& positions);
    /// A position keeps its first catalogue.
    void addAdInit(Text position, Text placementId);

    /// The phone has told its id.
    void firstRequestAdMap(Text deviceId);
    void requestAdMap();
    /// The packages of all ads ever listed that the phone has now.
    json::List getInstalledAdArray() const;

    // ---- From any thread

    bool isHasAd(Text position) const { return !getValidAdResData(position).isNull(); }
    json::Value getValidAdResData(Text position) const;
    /// Or null.
    HollixInterstitialAd* getHollixInterstitialAd(Text position) const;

    void showAdForPosition(Text position) const;
    void clickAdForPosition(Text position) const;
    void closeAdForPosition(Text position) const;

private:
    std::list<HollixInterstitialAd> _catalogues;  ///< Also those that found their position taken.
    std::map<std::string, HollixInterstitialAd*> _positions;
};
