#pragma once

#include <unordered_set>

#include "reward_collection/RCTypes.h"

namespace rc {

/// Loads the sheets of the skins, each once.
class ResourceService {
public:
    static ResourceService* create() { return new ResourceService; }
    /// What is loaded stays.
    void release() { delete this; }

    /// The sheets that the configuration lists, and those of these levels' own skins.
    void preloadRes(const RCSkinConfigData& data, const std::vector<RCLevelInfo>& levels);
    void unloadRes();

private:
    void _addPlist(const std::string& name);

    std::unordered_set<std::string> _loaded;
};

}  // namespace rc
