/*
 * Finds the device's id in the settings first, then in HollixFile, and keeps what it found there.
 * refreshWithIDFA overwrites both places, so later calls return the new id.
 */
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"

#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"

using hollix::statistics::settings;

namespace {

constexpr char Key[] = "diu_did_21038";
constexpr size_t RandomIdLength = 50;

}  // namespace

std::string DeviceIdUtils::getDeviceId() {
    if (std::string kept = settings().getText(Key); !kept.empty()) return kept;
    const std::string id = HollixFile::getInstance()->getDeviceId();
    // An id of this length isn't stored in the settings, so the next call asks the platform again.
    if (id.size() == RandomIdLength) return HollixPlatform::getLocalSharedDeviceId();
    if (!id.empty()) settings().set(Key, id);
    return id;
}

void DeviceIdUtils::refreshWithIDFA(const std::string& id) {
    if (id.empty() || id == "00000000-0000-0000-0000-000000000000" || id == settings().getText(Key)) return;
    settings().set(Key, id);
    HollixFile::getInstance()->setDeviceId(id);
}
