/*
 * Maps a user group to a folder name through a JSON file that is read at the first question and
 * then kept. The public methods take the lock, and the private ones count on it being held: the
 * mutex isn't recursive, so locking there again would hang.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdGroupManager.h"

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

AdGroupManager* AdGroupManager::getInstance() {
    static auto* instance = new AdGroupManager;
    return instance;
}

void AdGroupManager::addAdSearchPathByUserGroup(int group) {
    engine::Files& files = engine::Files::get();
    const std::string folder = getAdFolderNameByUserGroup(group);
    // Where the config file is found decides the form of the path: the bare folder name if it
    // resolves, otherwise the name below the resource prefix.
    const bool isConfigured = HollixTool::isPath(files.getFullPath(_configPath));
    files.addSearchPath(isConfigured ? folder : AD_RESOURCE_PATH_PREFIX + folder + "/", true);
}

std::string AdGroupManager::getAdFolderNameByUserGroup(int group) {
    const std::lock_guard guard(_mutex);
    if (!_isLoaded && !_loadConfig()) return DEFAULT_FOLDER_NAME;
    const json::Value& mapping = _config["group_mappings"][std::to_string(group)];
    return mapping.has("folder_name") ? mapping["folder_name"].asText() : _getDefaultFolderName();
}

bool AdGroupManager::reloadConfig() {
    const std::lock_guard guard(_mutex);
    _isLoaded = false;
    return _loadConfig();
}

bool AdGroupManager::_loadConfig() {
    const std::string text = engine::Files::get().readText(_configPath);
    return !text.empty() && _parseConfig(text);
}

bool AdGroupManager::_parseConfig(const std::string& text) {
    std::string error;
    // A failed parse replaces the old config too; `_isLoaded` then keeps it from being used.
    _config = json::parse(text, &error);
    _isLoaded = error.empty();
    return _isLoaded;
}

std::string AdGroupManager::_getDefaultFolderName() const {
    const std::string& folder = _config["default_folder"].asText();
    return folder.empty() ? DEFAULT_FOLDER_NAME : folder;
}

}  // namespace ad
