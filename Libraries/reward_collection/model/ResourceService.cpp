#include "reward_collection/model/ResourceService.h"

#include "engine/pictures/SpriteFrameCache.h"

namespace rc {

void ResourceService::preloadRes(const RCSkinConfigData& data, const std::vector<RCLevelInfo>& levels) {
    for (const std::string& plist : data.preloadPlists) _addPlist(plist);
    std::unordered_set<int> numbers;
    for (const RCLevelInfo& info : levels) numbers.insert(info.level);
    for (const RCSkinLevelItem& skin : data.levelSkinList) {
        if (!numbers.contains(skin.level)) continue;
        _addPlist(skin.thumbPlistName);
        _addPlist(skin.popupPlistName);
    }
}

void ResourceService::_addPlist(const std::string& name) {
    if (!name.empty() && _loaded.insert(name).second) engine::SpriteFrameCache::get().addSheet(name);
}

void ResourceService::unloadRes() {
    for (const std::string& name : _loaded) engine::SpriteFrameCache::get().removeSheet(name);
    _loaded.clear();
}

}  // namespace rc
