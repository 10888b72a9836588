#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AppLovinPoolConfig.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/tools/Lists.h"

namespace ad {

AppLovinPoolConfig* AppLovinPoolConfig::getInstance() {
    static auto* config = new AppLovinPoolConfig;
    return config;
}

void AppLovinPoolConfig::addAppLovinPoolAdId(const std::string& adId) {
    const std::lock_guard guard(_mutex);
    if (!adId.empty() && std::ranges::find(_adIds, adId) == _adIds.end()) _adIds.push_back(adId);
}

std::vector<std::string> AppLovinPoolConfig::getAppLovinPoolAdIds() const {
    const std::lock_guard guard(_mutex);
    return _adIds;
}

std::string AppLovinPoolConfig::getFormattedAdIds() const {
    return join(getAppLovinPoolAdIds(), ',');
}

void AppLovinPoolConfig::clear() {
    const std::lock_guard guard(_mutex);
    _adIds.clear();
}

}  // namespace ad
