#pragma once

#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"

namespace ad {
class AdAdapterHollix;
}

/// Puts a house ad on the screen, and tells what becomes of it: the catalogue, and the adapter that asked for it or
/// else the SDK's delegate. Whoever opens one hears of exactly one end, a close or a failed show.
class VornAdLayerController : public engine::Ref {
public:
    static VornAdLayerController* getInstance();

    // ---- Opening. The view comes 0.1 s later. Without a catalogue nothing happens.

    /// The adapter may be null.
    void openInterstitialAdLayer(HollixAdType kind, HollixAd* model, int index, ad::AdAdapterHollix* adapter);
    /// The ad behind the map's icon; behind an icon of the list at a game's end; of a position.
    void openIconAdLayer();
    void openTableViewAdLayer(int position);
    void openCallbackAdLayer(const std::string& position);

    /// Another ad of the same catalogue takes the place of the one on the screen, if it has its files.
    void changeInterstitialAdIndexLayer(int index);
    /// The ad on the screen is going: a switch that waits is off, and no further one is taken.
    void endSwitching();

    /// The steps of an opening, on the ad that was chosen last.
    void open();
    void cacheAdRes();
    void removeAdRes();

    /// From the opening to the end that its opener hears.
    bool isOpen() const { return _stage != Stage::None; }

    // ---- For the views

    HollixAd* getHollixAd() const { return _model; }
    int getCurAdIndex() const { return _curAdIndex; }
    /// The path of that ad's folder; "" while there is none.
    const std::string& getCurAdFolder() const { return _resData[size_t(0)].asText(); }

    void showInterstitial();
    void clickInterstitial();
    void closeInterstitial();

    // Kept for the game.
    bool isVornInterstitialAdLayerWaitShow() const { return _isWaitShow; }
    void setIsVornInterstitialAdLayerWaitShow(bool waits) { _isWaitShow = waits; }

private:
    enum class Stage { None, Opening, Shown, Closing };

    void openFor(const std::string& layerKey, HollixAdType kind, HollixAd* model, int index);
    void failToOpen();
    void release();

    json::Value _resData;
    std::string _layerKey;
    bool _isWaitShow = false;
    HollixAdType _kind = HollixAdType::Interstitial;
    HollixAd* _model = nullptr;
    ad::AdAdapterHollix* _adapter = nullptr;  ///< The registry's.
    int _curAdIndex = 0;
    Stage _stage = Stage::None;
};
