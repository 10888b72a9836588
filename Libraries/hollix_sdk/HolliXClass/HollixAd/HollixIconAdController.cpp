/*
 * Walks through one catalogue's entries in a circle; shows, clicks and files refer to the entry at
 * which the last call of `getNextIconPath` stopped.
 */
#include "hollix_sdk/HolliXClass/HollixAd/HollixIconAdController.h"

HollixIconAdController* HollixIconAdController::getInstance() {
    static auto* controller = new HollixIconAdController;
    return controller;
}

void HollixIconAdController::init(const std::string& placementId) {
    _curShowAdIndex = -1;
    SinglePlacement::init(placementId);
}

IconCcbiPathData HollixIconAdController::getNextIconPath() {
    if (!getModel()) return {};
    const int count = getModel()->getAdMaxNum();
    for (int attempts = 1;; ++attempts) {
        // With 3 entries, index 2 is followed by 0.
        _curShowAdIndex = _curShowAdIndex + 1 < count ? _curShowAdIndex + 1 : 0;
        const IconCcbiPathData icon = getModel()->getIconCcbiPath(_curShowAdIndex);
        // One round at most: from 0 of 3 it tries 1, 2 and 0. An empty catalogue ends after one
        // attempt, with the index at 0.
        if (icon.adIndex != -1 || attempts >= count) return icon;
    }
}

json::Value HollixIconAdController::getAdResData() {
    return getModel() ? getModel()->getAdResData(_curShowAdIndex) : nullptr;
}

void HollixIconAdController::showAd() {
    if (getModel()) getModel()->showAd(_curShowAdIndex);
}

void HollixIconAdController::clickAd() {
    if (getModel()) getModel()->clickAd(_curShowAdIndex);
}
