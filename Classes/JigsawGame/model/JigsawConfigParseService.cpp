/*
 * Fills the pictures, the frames by colour and the scene names from one JSON file. `parse` stops
 * unless the root is an object, then hands it to the two section parsers and overwrites the
 * `GlobalConfig` scenes that the file names. Those are statics shared by the whole program, so a
 * view gets a configured scene only if it reads the name after this has run.
 */
#include "JigsawGame/model/JigsawConfigParseService.h"

#include "JigsawGame/model/GlobalConfig.h"
#include "JigsawGame/model/Util.h"
#include "base/Log.h"
#include "engine/files/Files.h"

namespace ns_JigsawPlay {
namespace {

// Pairs each configuration key with the static it overrides. The sound effect has no key and keeps
// its built-in name.
constexpr std::pair<const char*, std::string*> SceneKeys[] = {
    {"活动图标", &GlobalConfig::jigsawPlayShowEntryDrovikFile},
    {"奖励物", &GlobalConfig::jigsawPlayTrophyPageDrovikFile},
    {"展示行", &GlobalConfig::jigsawPlayMainPageDrovikFile},
    {"查看奖励物", &GlobalConfig::jigsawPlayTrophyDrovikFile},
    {"展示区界面", &GlobalConfig::jigsawPlayTrophyCellDrovikFile},
    {"拼图棋盘", &GlobalConfig::jigsawPlayYearCellDrovikFile},
    {"拼图色块", &GlobalConfig::jigsawPlayTrophyShowPopupDrovikFile},
    {"色块收集动画", &GlobalConfig::jigsawPlayTrophyCollectAnimDrovikFile},
    {"格子标记", &GlobalConfig::jigsawPlayBoardMarkDrovikFile},
    {"关卡范围文本", &GlobalConfig::jigsawPlayLevelRangeTextDrovikFile},
};

// Numbers in the file count from 1 and ids from 0, so 3 becomes 2. An entry without a number gets
// 0, not -1, and may share that id with others.
JigsawData readPicture(const json::Value& entry) {
    return {.thumbnail = entry["缩略图"].asText(),
            .fullImage = entry["全图"].asText(),
            .resource = entry["资源"].asText(),
            .id = entry.has("编号") ? entry["编号"].asInt() - 1 : 0,
            .levelCount = entry["关卡数量"].asInt()};
}

}  // namespace

void JigsawConfigParseService::parse(const std::string& path, JigsawCellConfig* cells, JigsawConfig* pictures) {
    const json::Value root = json::parse(engine::Files::get().readText(path));
    if (!root.isObject()) return base::log::warning(LogTag, "The configuration \"%s\" can't be read.", path.c_str());

    parseJigsawConfig(root.asObject(), pictures);
    parseCellConfig(root.asObject(), cells);
    const json::Value& scenes = root["拼图式闯关资源文件"];
    for (const auto& [key, scene] : SceneKeys)
        if (scenes.has(key)) *scene = scenes[key].asText();
    if (pictures->getData().empty()) base::log::warning(LogTag, "\"%s\" names no picture.", path.c_str());
}

void JigsawConfigParseService::parseJigsawConfig(const json::Object& root, JigsawConfig* pictures) {
    const auto list = root.find("拼图配置");
    if (list == root.end()) return;
    // Collected apart and then swapped in whole: a missing section keeps the old pictures, while
    // one without entries leaves none.
    std::vector<JigsawData> read;
    for (const json::Value& entry : list->second.asList()) read.push_back(readPicture(entry));
    pictures->setData(std::move(read));
}

void JigsawConfigParseService::parseCellConfig(const json::Object& root, JigsawCellConfig* cells) {
    const auto list = root.find("拼图格子资源配置");
    if (list == root.end()) return;
    // A later entry for the same colour replaces the earlier one. A configured colour has an empty
    // `altImage`; the default frames are only for colours not listed here.
    for (const json::Value& entry : list->second.asList())
        cells->setData({entry["颜色"].asText(), entry["已通过"].asText(), ""});
}

}  // namespace ns_JigsawPlay
