#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"

#include <utility>

namespace vorngoogle {

VornGoogleRemoteConfig* VornGoogleRemoteConfig::getInstance() {
    static auto* config = new VornGoogleRemoteConfig;
    return config;
}

void VornGoogleRemoteConfig::_init() {
    _activated = false;
    HollixPlatform::remoteConfigFetchAndActivate();
}

void VornGoogleRemoteConfig::registeFetchCallBack(Callback callback) {
    if (!callback) return;
    if (_activated)
        callback();
    else
        _fetchCallbacks.push_back(std::move(callback));
}

void VornGoogleRemoteConfig::forchFetchAndActive(Callback callback) {
    _init();
    registeFetchCallBack(std::move(callback));
}

void VornGoogleRemoteConfig::callbackWithFetchActiveFinished() {
    _activated = true;
    for (const Callback& callback : std::exchange(_fetchCallbacks, {})) callback();
}

std::string VornGoogleRemoteConfig::getJson(const std::string& key, json::Value& value) {
    std::string error;
    value = json::parse(getString(key), &error);
    return error;
}

}  // namespace vorngoogle
