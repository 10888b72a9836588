/*
 * Adds a catalogue and asks for its list, at once if the device's id is stored and otherwise when
 * it is told; the catalogue added last is in use.
 */
#include "hollix_sdk/HolliXClass/HollixAd/SinglePlacement.h"

#include "hollix_sdk/HolliXClass/player/HollixFile.h"

namespace house_ads {

void SinglePlacement::init(const std::string& placementId) {
    HollixAd& catalogue = _catalogues.emplace_back(placementId);
    const std::string deviceId = HollixFile::getInstance()->getDeviceId();
    if (!deviceId.empty()) catalogue.requestAdArray(deviceId);
}

void SinglePlacement::firstRequestAd(const std::string& deviceId) {
    if (!getModel() || deviceId.empty()) return;
    HollixFile::getInstance()->setDeviceId(deviceId);
    getModel()->requestAdArray(deviceId);
}

}  // namespace house_ads
