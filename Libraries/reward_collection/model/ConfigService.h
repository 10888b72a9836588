#pragma once

#include <memory>

#include "reward_collection/RCTypes.h"

namespace rc {

struct GlobalConfig {
    static constexpr char UsualSkinFile[] = "SkinConfig.json";

    static inline std::string skinConfigFileName = UsualSkinFile;
    static void reset() { skinConfigFileName = UsualSkinFile; }
};

struct SkinConfig {
    RCSkinConfigData data;
};

/// Reads the album's two files. One that is missing or no JSON object answers false, is logged and changes nothing.
class ConfigService {
public:
    static ConfigService* create() { return new ConfigService; }
    void release() { delete this; }

    bool loadGlobalConfig(const std::string& path);
    bool loadSkinConfig(const std::string& path);
    /// Null until skins have been read. Later readings change what it points at.
    const RCSkinConfigData* getSkinData() const { return _skinConfig ? &_skinConfig->data : nullptr; }

    bool _parseGlobalConfig(const std::string& text);
    bool _parseSkinConfig(const std::string& text);

private:
    std::unique_ptr<SkinConfig> _skinConfig;
};

}  // namespace rc
