#include "base/Log.h"
#include "deruvo/data/FileHelper.h"
#include "deruvo/data/JsonHelpers.h"
#include "deruvo/data/LevelParser.h"

namespace Vellora {

namespace log = base::log;
using rapidjson::Value;

namespace {

constexpr const char* partitionLayer = "partitionlayer";

/// A layer that says all three things it must.
struct Layer {
    std::string name;
    std::string type;
    const Value* data = nullptr;
};

std::vector<Layer> completeLayers(const Value& layers) {
    std::vector<Layer> complete;
    for (const auto& entry : layers.GetArray()) {
        const auto* name = JsonHelpers::findText(entry, "name");
        const auto* type = JsonHelpers::findText(entry, "type");
        const auto* data = JsonHelpers::findArray(entry, "data");
        if (name && type && data) complete.push_back({name->GetString(), type->GetString(), data});
    }
    return complete;
}

using ApplyValue = void (*)(CellData& cell, int value);

/// What a value above 0 does to its cell; null for an unknown kind of layer.
ApplyValue effectOf(const std::string& type, bool hasPartitions) {
    if (type == "celllayer" && hasPartitions) return [](CellData& cell, int value) { cell.cellColor = value - 1; };
    if (type == "celllayer") return [](CellData& cell, int value) { cell.cellColor = cell.blockId = value - 1; };
    if (type == "stonelayer") return [](CellData& cell, int value) { cell.gemColor = value - 1; };
    if (type == partitionLayer) return [](CellData& cell, int value) { cell.blockId = value; };
    if (type == "limitedtimelayer")
        return [](CellData& cell, int value) {
            cell.timeChallengeAreaId = value;
            cell.inTimeChallengeArea = true;
        };
    return nullptr;
}

void findCells(TimeChallengeArea& area, const LevelData& level) {
    area.cellPositions.clear();
    for (const auto& cell : level.cells)
        if (cell.timeChallengeAreaId == area.id && cell.cellColor >= 0 && cell.gemColor >= 0)
            area.cellPositions.push_back({cell.row, cell.col});
    log::info("puzzle", "[LevelParser] TimeChallengeArea: id=%d name=%s time=%d cells=%zu", area.id, area.name.c_str(),
              area.time, area.cellPositions.size());
}

/// The layout's text; when its file is missing, that of a fallback, whose path goes into the record.
std::string readLayout(const std::string& path, LevelData& level) {
    std::string content = FileHelper::readFile(path);
    if (!content.empty()) return content;

    log::error("puzzle", "[LevelParser] Failed to read file: %s", path.c_str());
    const auto fallback = FallbackLayout::draw();
    log::info("puzzle", "[LevelParser] Using fallback level: %d", fallback.number);
    content = FileHelper::readFile(fallback.path);
    if (content.empty())
        log::error("puzzle", "[LevelParser] Fallback level also failed: %s", fallback.path.c_str());
    else
        level.layoutFile = fallback.path;
    return content;
}

}  // namespace

bool LevelParser::loadLevelLayout(const std::string& path, LevelData& level) {
    const std::string content = readLayout(path, level);
    if (content.empty()) return false;
    rapidjson::Document root;
    if (!JsonHelpers::parse(content, root)) {
        log::error("puzzle", "[LevelParser] JSON Parse Error in layout: %s", path.c_str());
        return false;
    }
    if (!parseBoardDimensions(root, level)) return false;
    initializeCellGrid(level);
    parseLayers(root, level);
    parsePartitionMetadata(root, level);
    parseTimeChallengeAreas(root, level);
    log::info("puzzle", "[LevelParser] Level loaded successfully: %s (%dx%d)", path.c_str(), level.columns, level.rows);
    return true;
}

bool LevelParser::parseBoardDimensions(const Value& layout, LevelData& level) {
    if (layout.HasMember("row")) level.rows = JsonHelpers::getIntOrDefault(layout, "row", 0);
    if (layout.HasMember("column")) level.columns = JsonHelpers::getIntOrDefault(layout, "column", 0);
    const auto fits = [](int side) { return side > 0 && side <= MaxBoardSide; };
    if (fits(level.rows) && fits(level.columns)) {
        log::info("puzzle", "[LevelParser] Board dimensions: %dx%d", level.columns, level.rows);
        return true;
    }
    log::error("puzzle", "[LevelParser] Invalid board dimensions: %dx%d", level.columns, level.rows);
    log::error("puzzle", "[LevelParser] Failed to parse board dimensions");
    return false;
}

void LevelParser::initializeCellGrid(LevelData& level) {
    level.cells.assign(size_t(level.rows) * size_t(level.columns), CellData{.cellColor = -1, .gemColor = -1});
    for (size_t i = 0; i < level.cells.size(); ++i) {
        level.cells[i].row = int(i) / level.columns;
        level.cells[i].col = int(i) % level.columns;
    }
}

void LevelParser::parseLayers(const Value& layout, LevelData& level) {
    const auto* list = JsonHelpers::findArray(layout, "layers");
    if (!list) {
        log::error("puzzle", "[LevelParser] No layers found in layout");
        return;
    }
    const bool hasPartitions = std::any_of(list->Begin(), list->End(), [](const Value& layer) {
        return JsonHelpers::getStringOrDefault(layer, "type", "") == partitionLayer;
    });

    for (const auto& layer : completeLayers(*list)) {
        const ApplyValue apply = effectOf(layer.type, hasPartitions);
        if (!apply) continue;
        const auto& data = *layer.data;
        log::info("puzzle", "[LevelParser] Parsing layer: %s (type: %s, data size: %u)", layer.name.c_str(),
                  layer.type.c_str(), data.Size());
        const size_t count = std::min(size_t(data.Size()), level.cells.size());
        for (size_t i = 0; i < count; ++i) {
            const auto& value = data[rapidjson::SizeType(i)];
            if (value.IsInt() && value.GetInt() > 0) apply(level.cells[i], value.GetInt());
        }
    }
    if (hasPartitions) level.playMode = "Sequential";
}

void LevelParser::parsePartitionMetadata(const Value& layout, LevelData& level) {
    const auto* partitions = JsonHelpers::findArray(layout, partitionLayer);
    if (!partitions) return;
    for (const auto& entry : partitions->GetArray())
        if (entry.IsObject())
            level.partitions.push_back(
                {JsonHelpers::getIntOrDefault(entry, "id", 0), JsonHelpers::getStringOrDefault(entry, "name", "")});
}

void LevelParser::parseTimeChallengeAreas(const Value& layout, LevelData& level) {
    if (!level.timeChallengeAreas.empty()) {
        for (auto& area : level.timeChallengeAreas) findCells(area, level);
        return;
    }
    const auto* areas = JsonHelpers::findArray(layout, "limited_time_areas");
    if (!areas) return;
    for (const auto& entry : areas->GetArray()) {
        TimeChallengeArea area;
        area.id = JsonHelpers::getIntOrDefault(entry, "id", 0);
        area.name = JsonHelpers::getStringOrDefault(entry, "name", "");
        area.time = JsonHelpers::getIntOrDefault(entry, "time", 0);
        if (area.id <= 0) continue;
        findCells(area, level);
        level.timeChallengeAreas.push_back(std::move(area));
    }
}

}  // namespace Vellora
