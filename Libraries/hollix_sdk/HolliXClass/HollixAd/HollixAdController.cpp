/*
 * Maps each position to a catalogue of house ads and passes requests, shows, clicks and closes on
 * to it. `init` fills the map and asks for lists at once if the device's id is stored; otherwise
 * they are asked for when `firstRequestAdMap` brings the id. The lock covers only the map's own
 * steps, since the catalogues take the same one and a thread can't take it twice.
 */
#include "hollix_sdk/HolliXClass/HollixAd/HollixAdController.h"

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace {

constexpr char DefaultPosition[] = "0";

}  // namespace

HollixAdController* HollixAdController::getInstance() {
    static auto* controller = new HollixAdController;
    return controller;
}

void HollixAdController::init(const std::map<std::string, std::string>& positions) {
    HXASSERT(positions.contains(DefaultPosition), "缺少0位置默认字段", AssertDialog);
    for (const auto& [position, placementId] : positions) addAdInit(position, placementId);
}

void HollixAdController::addAdInit(Text position, Text placementId) {
    // A `std::list` doesn't move its elements, so the pointers in `_positions` stay good as more
    // are added.
    HollixInterstitialAd& catalogue = _catalogues.emplace_back(placementId);
    {
        const std::lock_guard guard(HollixAd::lock());
        // `emplace` leaves a taken position alone. The new catalogue may still ask for its list
        // below, but `requestAdMap` doesn't reach it.
        _positions.emplace(position, &catalogue);
    }
    const std::string deviceId = HollixFile::getInstance()->getDeviceId();
    if (!deviceId.empty()) catalogue.requestAdArray(deviceId);
}

void HollixAdController::firstRequestAdMap(Text deviceId) {
    if (deviceId.empty()) return;
    // Stored first, because `requestAdMap` reads the id back from there.
    HollixFile::getInstance()->setDeviceId(deviceId);
    requestAdMap();
}

void HollixAdController::requestAdMap() {
    const std::string deviceId = HollixFile::getInstance()->getDeviceId();
    if (deviceId.empty()) return;
    for (const auto& [position, catalogue] : _positions) catalogue->requestAdArray(deviceId);
}

json::List HollixAdController::getInstalledAdArray() const {
    const json::Value packages = json::parse(HollixFile::getAdPackageSet());
    json::List installed;
    for (const json::Value& package : packages.asList())
        if (HollixPlatform::isInstalledApp(package.asText())) installed.push_back(package.asText());
    return installed;
}

HollixInterstitialAd* HollixAdController::getHollixInterstitialAd(Text position) const {
    const std::lock_guard guard(HollixAd::lock());
    auto found = _positions.find(position);
    // With "0" and "5" known, "7" gets the catalogue of "0".
    if (found == _positions.end()) found = _positions.find(DefaultPosition);
    return found == _positions.end() ? nullptr : found->second;
}

// Not a mere look: the catalogue may pass the turn on and delete folders, so `isHasAd` does that
// too.
json::Value HollixAdController::getValidAdResData(Text position) const {
    HollixInterstitialAd* catalogue = getHollixInterstitialAd(position);
    return catalogue ? catalogue->getValidAdResData() : nullptr;
}

void HollixAdController::showAdForPosition(Text position) const {
    if (HollixInterstitialAd* catalogue = getHollixInterstitialAd(position)) catalogue->showAd();
}

void HollixAdController::clickAdForPosition(Text position) const {
    if (HollixInterstitialAd* catalogue = getHollixInterstitialAd(position)) catalogue->clickAd();
}

void HollixAdController::closeAdForPosition(Text position) const {
    if (HollixInterstitialAd* catalogue = getHollixInterstitialAd(position)) catalogue->closeAd();
}
