#include "levels/making/GameFiles.h"

#include <algorithm>
#include <filesystem>

#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>

#include "base/SafeFile.h"
#include "deruvo/data/JsonHelpers.h"
#include "levels/making/LevelText.h"

namespace levels {

namespace {

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

/// The text that `write` writes.
template <class Write>
std::string json(Write write) {
    rapidjson::StringBuffer buffer;
    Writer writer(buffer);
    writer.StartObject();
    write(writer);
    writer.EndObject();
    return std::string(buffer.GetString(), buffer.GetSize()) + "\n";
}

void writeText(Writer& writer, const char* key, const std::string& text) {
    writer.Key(key);
    writer.String(text.c_str());
}

void writeNumber(Writer& writer, const char* key, int number) {
    writer.Key(key);
    writer.Int(number);
}

template <class List, class WriteEntry>
void writeList(Writer& writer, const char* key, const List& list, WriteEntry writeEntry) {
    writer.Key(key);
    writer.StartArray();
    for (const auto& entry : list) writeEntry(entry);
    writer.EndArray();
}

/// In files colours count from 1 above the game's own numbers, and 0 is nothing.
int colorValue(char letter) {
    return colorOf(letter) + 1;
}

int digitValue(char letter) {
    return letter == '.' ? 0 : letter - '0';
}

void writeLayer(Writer& writer, const char* name, const char* type, const std::vector<std::string>& rows,
                int (*valueOf)(char)) {
    if (rows.empty()) return;
    writer.StartObject();
    writeText(writer, "name", name);
    writeText(writer, "type", type);
    std::string cells;
    for (const auto& row : rows) cells += row;
    writeList(writer, "data", cells, [&](char letter) { writer.Int(valueOf(letter)); });
    writer.EndObject();
}

std::string writeLayout(const LevelText& level) {
    return json([&](Writer& writer) {
        writeNumber(writer, "row", level.rows());
        writeNumber(writer, "column", level.columns());
        writer.Key("layers");
        writer.StartArray();
        writeLayer(writer, "picture", "celllayer", level.picture, colorValue);
        writeLayer(writer, "gems", "stonelayer", level.gems, colorValue);
        writeLayer(writer, "blocks", "partitionlayer", level.blocks, digitValue);
        writeLayer(writer, "areas", "limitedtimelayer", level.areaCells, digitValue);
        writer.EndArray();

        std::string blocks;
        for (const auto& row : level.blocks) blocks += row;
        std::sort(blocks.begin(), blocks.end());
        blocks.erase(std::unique(blocks.begin(), blocks.end()), blocks.end());
        std::erase(blocks, '.');
        if (!blocks.empty())
            writeList(writer, "partitionlayer", blocks, [&](char block) {
                writer.StartObject();
                writeNumber(writer, "id", digitValue(block));
                writeText(writer, "name", std::string("block ") + block);
                writer.EndObject();
            });
        if (!level.areas.empty())
            writeList(writer, "limited_time_areas", level.areas, [&](const LevelText::Area& area) {
                writer.StartObject();
                writeNumber(writer, "id", area.id);
                writeText(writer, "name", area.name);
                writeNumber(writer, "time", area.seconds);
                writer.EndObject();
            });
    });
}

/// The same level with its countdown switched on, for a start from this file.
std::string writeTimedInfo(const LevelText& level, const std::string& layoutFile) {
    return json([&](Writer& writer) {
        writer.Key("基本信息");
        writer.StartObject();
        writeNumber(writer, "阶段ID", 1);
        writeText(writer, "玩法模式", "Standard");
        writeText(writer, "难度", "L");
        writeText(writer, "布局文件ID", layoutFile);
        writer.EndObject();
        writer.Key("奖励配置");
        writer.StartObject();
        writeNumber(writer, "基础金币", 50);
        writer.EndObject();
        writer.Key("限时挑战配置");
        writer.StartObject();
        writer.Key("启用");
        writer.Bool(true);
        writeList(writer, "区域列表", level.areas, [&](const LevelText::Area& area) {
            writer.StartObject();
            writeNumber(writer, "区域ID", area.id);
            writeText(writer, "区域名称", area.name);
            writeNumber(writer, "限时秒数", area.seconds);
            writer.EndObject();
        });
        writer.EndObject();
    });
}

int numberOf(const std::filesystem::path& text) {
    return std::atoi(text.filename().c_str());
}

/// By their numbers.
std::vector<std::string> textsIn(const std::string& folder) {
    std::vector<std::string> paths;
    std::error_code error;
    for (const auto& entry : std::filesystem::directory_iterator(folder, error))
        if (entry.path().extension() == ".txt") paths.push_back(entry.path());
    std::ranges::sort(paths, {}, [](const std::string& path) { return std::pair(numberOf(path), path); });
    return paths;
}

std::vector<std::string> patched(std::vector<std::string> paths, const std::string& patch) {
    const auto newer = textsIn(patch);
    std::erase_if(paths, [&](const std::string& path) { return std::ranges::count(newer, numberOf(path), numberOf); });
    paths.insert(paths.end(), newer.begin(), newer.end());
    std::ranges::stable_sort(paths, {}, numberOf);
    return paths;
}

/// The levels of one group, in this order, and the list that numbers them: a gap would move all behind it.
void addLevels(const std::vector<std::string>& paths, const std::string& group, int sign, LevelSet& set) {
    std::vector<std::string> entries;
    GameFiles& files = set.files;
    int number = 0;
    for (const auto& path : paths) {
        const int before = std::exchange(number, numberOf(path));
        if (number != before + 1) set.problems += path + ": its number doesn't follow " + std::to_string(before) + "\n";
        std::string problem;
        const auto level = readLevelText(base::readFile(path).value_or(""), problem);
        if (!level) {
            set.problems += path + ": " + problem + "\n";
            continue;
        }
        char name[32];
        snprintf(name, sizeof name, "/Level_%05zu.json", entries.size() + 1);
        entries.push_back(group + name);
        set.names[sign * int(entries.size())] = std::filesystem::path(path).stem();
        files[entries.back()] = writeLayout(*level);
        files["关卡配置文件/" + entries.back()] = json([&](Writer& writer) {
            writeList(writer, "关卡文件", std::vector{entries.back()},
                      [&](const std::string& layout) { writer.String(layout.c_str()); });
        });
        if (!level->areas.empty()) files["限时关卡.json"] = writeTimedInfo(*level, entries.back());
    }
    files["分组配置文件/" + group + ".lvgroup"] = json([&](Writer& writer) {
        writeList(writer, "关卡列表", entries, [&](const std::string& entry) { writer.String(entry.c_str()); });
    });
}

/// Every group of players has a file of its own; one group pays coins for more slots.
void addSettings(const std::string& settings, LevelSet& set) {
    rapidjson::Document root;
    if (!Vellora::JsonHelpers::parse(settings, root) || !root.HasMember("全局常量")) {
        set.problems += "settings.json is no configuration\n";
        return;
    }
    constexpr int LastGroup = 33;
    for (int group = 1; group <= LastGroup; ++group)
        set.files["全局配置_分组" + std::to_string(group) + ".json"] = settings;
    root["全局常量"]["暂存区解锁模式"] = "Coin";
    set.files["全局配置_分组2.json"] = Vellora::JsonHelpers::toJsonString(root) + "\n";
}

}  // namespace

LevelSet makeGameFiles(const std::string& folder, const std::string& patch) {
    LevelSet set;
    addLevels(patched(textsIn(folder), patch), "分组1", 1, set);
    addLevels(textsIn(folder + "/daily"), "每日挑战", -1, set);
    addSettings(base::readFile(folder + "/settings.json").value_or(""), set);
    set.files["资源映射表.json"] = base::readFile(folder + "/pictures.json").value_or("");
    const auto newerSteps = patch.empty() ? std::nullopt : base::readFile(patch + "/tutorial.json");
    set.files["新手配置.json"] = newerSteps ? *newerSteps : base::readFile(folder + "/tutorial.json").value_or("");
    return set;
}

std::optional<std::string> FilesInMemory::readFile(const std::string& name) const {
    const auto found = _files.find(name);
    return found == _files.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace levels
