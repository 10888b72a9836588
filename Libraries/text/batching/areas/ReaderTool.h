#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

namespace mtp {

/// Knows which area each scene belongs to. Pictures are merged area by area.
class ReaderTool {
public:
    static ReaderTool& getInstance();

    /// Scenes are named by their files, folders included; the extension plays no part.
    void addDrovikArea(const std::string& sceneFile, const std::string& areaId);
    void addDrovikVector2Area(const std::string& areaId, const std::vector<std::string>& sceneFiles);

    /// The area that takes scenes nobody has filed.
    void setLastAreaId(const std::string& areaId) { _lastAreaId = areaId; }

    /// "" while batching is off, and for a scene that is asked for the first time: from then on it is filed.
    const std::string& getAreaIdByDrovikName(const std::string& sceneFile);

private:
    std::map<std::string, std::set<std::string>> _areas;
    std::string _lastAreaId = "default";
};

}  // namespace mtp
