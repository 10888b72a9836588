#include "hollix_sdk/HolliXClass/HollixSdk.h"

#include "base/Log.h"

HollixSdk* HollixSdk::getInstance() {
    static HollixSdk sdk;
    return &sdk;
}

void HollixSdk::init(HollixDelegate*, int groupA, int groupB) {
    base::log::info("sdk", "start in group %d, %d", groupA, groupB);
}

void HollixSdk::showGDPRPrivacySettings() {
    base::log::info("sdk", "privacy settings");
}
