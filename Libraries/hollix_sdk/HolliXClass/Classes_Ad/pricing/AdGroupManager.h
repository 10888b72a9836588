#pragma once

#include <mutex>
#include <string>

#include "json/Value.h"

namespace ad {

/// Gives each user group a folder of its own for ad files, by "ad_group_config.json". From any thread.
class AdGroupManager {
public:
    static constexpr char DEFAULT_CONFIG_FILE_PATH[] = "ad_group_config.json";
    static constexpr char DEFAULT_FOLDER_NAME[] = "ad_group_default";
    static constexpr char AD_RESOURCE_PATH_PREFIX[] = "Resources/ad/";

    static AdGroupManager* getInstance();

    /// Puts the group's folder in front of the search paths.
    void addAdSearchPathByUserGroup(int group);
    /// Until the file could be read, each call tries again and answers `DEFAULT_FOLDER_NAME`.
    std::string getAdFolderNameByUserGroup(int group);
    /// Whether the file parses.
    bool reloadConfig();

private:
    bool _loadConfig();
    bool _parseConfig(const std::string& text);
    std::string _getDefaultFolderName() const;

    const std::string _configPath = DEFAULT_CONFIG_FILE_PATH;
    std::mutex _mutex;
    json::Value _config;
    bool _isLoaded = false;
};

}  // namespace ad
