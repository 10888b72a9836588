#pragma once

#include <string>

#include <rapidjson/fwd.h>

#include "deruvo/data/LevelData.h"

namespace Vellora {

struct ConfigRepository;

/// Reads levels: the lists that number them, the file behind each entry, and the layouts.
///
/// Lists are registered at the start; a level's own file is read when the level is first asked for, and its layout when
/// it is first entered. Every operation answers false, with a log line, for a file that it can't use.
class LevelParser {
public:
    /// Registers the list of `GlobalConfig::levelGroupFileName`.
    static bool loadLevels(ConfigRepository& repository);

    static bool registerLevelIndex(ConfigRepository& repository, const std::string& groupFile);
    static bool registerDailyChallengeIndex(ConfigRepository& repository, const std::string& groupFile);

    static bool loadSingleLevel(ConfigRepository& repository, int levelId, const std::string& entry);
    static bool loadSingleDailyChallengeLevel(ConfigRepository& repository, int dailyIndex, const std::string& entry);

    /// Reads every level of a list at once, without registering it.
    static bool loadLevelsFromGroupFile(ConfigRepository& repository, const std::string& groupFile);

    /// True without a metadata file, too.
    static bool loadLevelMeta(ConfigRepository& repository);

    /// Adds a level's rules, rewards and time challenges to the record, and the name of its layout.
    static bool loadLevelInfo(const std::string& path, LevelData& level);

    /// Fills the board of the record. In place of a missing file one of the numbered layouts is drawn. After a failure
    /// the record is of no use.
    static bool loadLevelLayout(const std::string& path, LevelData& level);

    // The steps of `loadLevelLayout`, in this order.
    static bool parseBoardDimensions(const rapidjson::Value& layout, LevelData& level);
    static void initializeCellGrid(LevelData& level);
    static void parseLayers(const rapidjson::Value& layout, LevelData& level);
    static void parsePartitionMetadata(const rapidjson::Value& layout, LevelData& level);
    static void parseTimeChallengeAreas(const rapidjson::Value& layout, LevelData& level);
};

/// One of the numbered layouts, drawn by chance. They stand in for a level that names none.
struct FallbackLayout {
    static FallbackLayout draw();

    int number = 0;
    std::string path;
};

}  // namespace Vellora
