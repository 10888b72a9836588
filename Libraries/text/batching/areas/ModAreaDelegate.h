#pragma once

#include <string>
#include <unordered_set>

namespace mtp {

/// Hears how the merges of areas go.
class ModAreaDelegate {
public:
    virtual ~ModAreaDelegate() = default;
    /// The merged sheets can be shown, and all nodes have been told.
    virtual void areaDealTextureFinish(const std::string& areaId) {}
    /// Their files will be there at the next start.
    virtual void areaTextureSaved(const std::string& areaId, const std::unordered_set<std::string>& plists) {}
};

}  // namespace mtp
