/*
 * Keeps which scenes belong to which area, compared by file name without its ending, and looks up
 * the area of a scene.
 */
#include "text/batching/areas/ReaderTool.h"

#include "text/batching/TexBatchService.h"

namespace mtp {
namespace {

std::string sceneNameOf(const std::string& file) {
    return file.substr(0, file.rfind('.'));
}

}  // namespace

ReaderTool& ReaderTool::getInstance() {
    static auto* tool = new ReaderTool;
    return *tool;
}

void ReaderTool::addDrovikArea(const std::string& sceneFile, const std::string& areaId) {
    _areas[areaId].insert(sceneNameOf(sceneFile));
}

void ReaderTool::addDrovikVector2Area(const std::string& areaId, const std::vector<std::string>& sceneFiles) {
    for (const std::string& file : sceneFiles) addDrovikArea(file, areaId);
}

const std::string& ReaderTool::getAreaIdByDrovikName(const std::string& sceneFile) {
    static const auto& None = *new std::string;
    if (!__TextureBatchService_Enable) return None;
    const std::string name = sceneNameOf(sceneFile);
    for (const auto& [areaId, scenes] : _areas)
        if (scenes.contains(name)) return areaId;
    // An unknown scene is noted under `_lastAreaId`: this call still answers with none, but the
    // next one for it finds that area. It comes after the loop, which walks the same `_areas`.
    _areas[_lastAreaId].insert(name);
    return None;
}

}  // namespace mtp
