/*
 * Turns a group file, which lists level files in playing order, into level records in the
 * repository. Registration stores only the list and a loader; calling that loader later with an id
 * reads the one level file and stores its record. loadLevelsFromGroupFile instead reads all listed
 * levels at once and leaves the index and loader alone. In both ways a level's id is its position
 * in the list, counted from 1. Normal and daily levels share the code, and a ListKind says which
 * members of the repository it works on.
 */
#include <optional>

#include "base/Chance.h"
#include "base/Log.h"
#include "deruvo/data/ConfigRepository.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/GlobalConfig.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/LevelParser.h"

namespace Vellora {

namespace log = base::log;

namespace {

const std::string groupFolder = "分组配置文件/";
const std::string levelFolder = "关卡配置文件/";

/// What sets the two lists of levels apart.
struct ListKind {
    // Pointers to members, so that the same functions can work on either list of whichever
    // repository they are given.
    std::vector<std::string> ConfigRepository::*index;
    ConfigRepository::LevelLoader ConfigRepository::*loader;
    std::unordered_map<int, LevelData> ConfigRepository::*levels;
    // The public LevelParser function for this list; the registered loader calls it once it has
    // looked up the file name.
    bool (*loadOne)(ConfigRepository&, int, const std::string&);
    // Whether a change to this list makes the repository's cached highest id outdated.
    bool countsForHighestId;
    // These texts are printf formats: the missing and invalid ones take a path as %s, and
    // registered takes a size_t as %zu.
    const char* groupMissing;
    const char* groupInvalid;
    const char* registered;
    const char* levelMissing;
};

const ListKind normal = {&ConfigRepository::levelIndex,
                         &ConfigRepository::levelLoader,
                         &ConfigRepository::levels,
                         &LevelParser::loadSingleLevel,
                         true,
                         "[LevelParser] Error: Level group file not found: %s",
                         "[LevelParser] Error: Invalid group file: %s",
                         "[LevelParser] Registered %zu levels for lazy loading",
                         "[LevelParser] Warning: Level config file not found: %s"};

// Daily levels have their own map, so daily level 1 and normal level 1 can be loaded side by side.
const ListKind daily = {&ConfigRepository::dailyLevelIndex,
                        &ConfigRepository::dailyLevelLoader,
                        &ConfigRepository::dailyChallengeLevels,
                        &LevelParser::loadSingleDailyChallengeLevel,
                        false,
                        "[LevelParser] Error: Daily challenge group file not found: %s",
                        "[LevelParser] Error: Invalid daily challenge group file: %s",
                        "[LevelParser] Registered %zu daily challenge levels for lazy loading",
                        "[LevelParser] Warning: Daily challenge config not found: %s"};

std::string text(const rapidjson::Value& value) {
    return value.IsString() ? value.GetString() : std::string();
}

bool registerList(ConfigRepository& repository, const std::string& groupFile, const ListKind& kind) {
    const std::string path = groupFolder + groupFile;
    const std::string content = FileHelper::readFile(path);
    if (content.empty()) {
        log::error("puzzle", kind.groupMissing, path.c_str());
        return false;
    }
    rapidjson::Document root;
    // A text that doesn't parse and a root without the list both end as a null pointer and share
    // one error message.
    const auto* entries = JsonHelpers::parse(content, root) ? JsonHelpers::findArray(root, "关卡列表") : nullptr;
    if (!entries) {
        log::error("puzzle", kind.groupInvalid, path.c_str());
        return false;
    }

    // The old index is touched only now, so a group file that can't be used leaves the earlier
    // registration working.
    auto& index = repository.*kind.index;
    index.clear();
    // An entry that isn't text is kept as an empty string. Dropping it would give every later
    // level a smaller id.
    for (const auto& entry : entries->GetArray()) index.push_back(text(entry));
    if (kind.countsForHighestId) repository.maxLevelIdCache = -1;
    // The loader outlives this call. Holding kind by reference works because both kinds are
    // constants that last as long as the program, and the repository comes in as an argument
    // instead of being captured.
    repository.*kind.loader = [&kind](int id, ConfigRepository& owner) {
        const auto& known = owner.*kind.index;
        // With three entries, ids 1 to 3 are valid. The range is tested before the element is
        // read, and an empty name means that the list had no usable entry there.
        if (id <= 0 || size_t(id) > known.size() || known[size_t(id) - 1].empty()) return false;
        return kind.loadOne(owner, id, known[size_t(id) - 1]);
    };
    log::info("puzzle", kind.registered, index.size());
    return true;
}

/// The record that a level's own file describes; nothing, with a log line, when the file is of no use.
std::optional<LevelData> readLevel(int id, const std::string& entry, const char* missing, const char* broken) {
    const std::string path = levelFolder + entry;
    const std::string content = FileHelper::readFile(path);
    if (content.empty()) {
        log::error("puzzle", missing, path.c_str());
        return std::nullopt;
    }
    rapidjson::Document root;
    if (!JsonHelpers::parse(content, root)) {
        log::error("puzzle", broken, path.c_str());
        return std::nullopt;
    }

    LevelData level;
    level.levelId = id;
    const int perStage = GlobalConfig::levelsPerStage;
    // With 8 levels per stage, ids 1 to 8 give stage 1 and id 9 gives (9 - 1) / 8 + 1 = 2. A
    // setting of 0 puts all levels in stage 1 and avoids dividing by zero.
    level.stageId = perStage == 0 ? 1 : (id - 1) / perStage + 1;
    level.slotCapacity = GlobalConfig::defaultSlotCapacity;
    level.baseCoins = 50;
    const auto* layouts = JsonHelpers::findArray(root, "关卡文件");
    // Only the first layout counts. Without a usable one the name stays empty, which tells the
    // caller to draw a fallback.
    if (layouts && !layouts->Empty()) level.layoutFile = text((*layouts)[0]);
    return level;
}

void store(ConfigRepository& repository, const ListKind& kind, int id, LevelData level) {
    (repository.*kind.levels)[id] = std::move(level);
    // A stored level may change the highest id, so the cached number is set back to -1. Daily
    // levels leave it alone.
    if (kind.countsForHighestId) repository.maxLevelIdCache = -1;
}

// Reads the level file on each call and replaces a record already stored under this id. When the
// file can't be used, an earlier record stays.
bool loadOne(ConfigRepository& repository, int id, const std::string& entry, const ListKind& kind) {
    auto level = readLevel(id, entry, kind.levelMissing, "[LevelParser] Warning: JSON Parse Error in: %s");
    if (!level) return false;
    // The draw is random, so loading the same level again may give it another layout.
    if (level->layoutFile.empty()) level->layoutFile = FallbackLayout::draw().path;
    store(repository, kind, id, *std::move(level));
    return true;
}

}  // namespace

FallbackLayout FallbackLayout::draw() {
    FallbackLayout layout;
    // The number is kept beside the path because loadLevelsFromGroupFile logs it.
    layout.number = int(base::chance::integer(50, 847));
    char path[40];
    // Number 73 becomes "分组1/Level_00073.json". With five digits the path takes 24 bytes in UTF-8
    // plus the closing zero, which fits the buffer.
    snprintf(path, sizeof path, "分组1/Level_%05d.json", layout.number);
    layout.path = path;
    return layout;
}

bool LevelParser::loadLevels(ConfigRepository& repository) {
    const std::string& groupFile = GlobalConfig::levelGroupFileName;
    // Without this test the bare folder would be read as if it were the group file.
    if (groupFile.empty()) {
        log::error("puzzle", "[LevelParser] Error: Level group file name not configured!");
        return false;
    }
    log::info("puzzle", "[LevelParser] Registering level index from: %s", groupFile.c_str());
    return registerLevelIndex(repository, groupFile);
}

bool LevelParser::registerLevelIndex(ConfigRepository& repository, const std::string& groupFile) {
    return registerList(repository, groupFile, normal);
}

bool LevelParser::registerDailyChallengeIndex(ConfigRepository& repository, const std::string& groupFile) {
    return registerList(repository, groupFile, daily);
}

bool LevelParser::loadSingleLevel(ConfigRepository& repository, int levelId, const std::string& entry) {
    // The registered loader comes back here through kind.loadOne; the namespace's own function
    // then does the work for either list.
    return loadOne(repository, levelId, entry, normal);
}

bool LevelParser::loadSingleDailyChallengeLevel(ConfigRepository& repository, int dailyIndex,
                                                const std::string& entry) {
    return loadOne(repository, dailyIndex, entry, daily);
}

bool LevelParser::loadLevelsFromGroupFile(ConfigRepository& repository, const std::string& groupFile) {
    const std::string path = groupFolder + groupFile;
    log::info("puzzle", "[LevelParser] Loading level group config: %s", path.c_str());
    const std::string content = FileHelper::readFile(path);
    if (content.empty()) {
        log::error("puzzle", "[LevelParser] Error: Level group file not found: %s", path.c_str());
        return false;
    }
    rapidjson::Document root;
    if (!JsonHelpers::parse(content, root)) {
        log::error("puzzle", "[LevelParser] JSON Parse Error in group file: %s", path.c_str());
        return false;
    }
    const auto* entries = JsonHelpers::findArray(root, "关卡列表");
    if (!entries) {
        log::error("puzzle", "[LevelParser] Error: Invalid group file format, missing level list: %s", path.c_str());
        return false;
    }

    // The caller doesn't say which list it means, so the file name decides which map receives the
    // levels.
    const bool isDaily = groupFile.find("每日挑战") != std::string::npos;
    int id = 0;
    for (const auto& element : entries->GetArray()) {
        // Counted before anything is skipped, so a bad second entry leaves a gap at 2 and the
        // third level still gets id 3, the same as through the index.
        ++id;
        if (!element.IsString()) continue;
        const std::string entry = element.GetString();
        auto level = readLevel(id, entry, "[LevelParser] Warning: Level config file not found: %s",
                               "[LevelParser] Warning: JSON Parse Error in config file: %s");
        // One unusable level file doesn't stop the rest; readLevel has already logged it.
        if (!level) continue;
        // Done here rather than through loadOne, so that the log can name the level and the number
        // drawn for it.
        if (level->layoutFile.empty()) {
            const auto fallback = FallbackLayout::draw();
            log::info("puzzle", "[LevelParser] Level %d has empty layout file list, using fallback level: %d", id,
                      fallback.number);
            level->layoutFile = fallback.path;
        }
        log::info("puzzle", "[LevelParser] Loaded %slevel %d from %s -> %s", isDaily ? "daily challenge " : "", id,
                  entry.c_str(), level->layoutFile.c_str());
        store(repository, isDaily ? daily : normal, id, *std::move(level));
    }
    log::info("puzzle", "[LevelParser] Total levels loaded: %u", entries->Size());
    return true;
}

bool LevelParser::loadLevelMeta(ConfigRepository& repository) {
    const std::string content = FileHelper::readFile("关卡元数据.json");
    // The metadata is optional: a missing or empty file counts as success, and only text that
    // doesn't parse as an object is a failure.
    if (content.empty()) return true;
    rapidjson::Document root;
    if (!JsonHelpers::parse(content, root)) return false;
    if (const auto* entries = JsonHelpers::findArray(root, "关卡列表")) {
        for (const auto& entry : entries->GetArray()) {
            if (!entry.IsObject()) continue;
            LevelMeta meta;
            meta.levelId = JsonHelpers::getIntOrDefault(entry, "关卡ID", 0);
            // Keyed by the id in the entry, not by position; a repeated id replaces the earlier
            // record.
            repository.levelMetas[meta.levelId] = meta;
        }
    }
    return true;
}

}  // namespace Vellora
