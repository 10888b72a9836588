#pragma once

#include <string>
#include <unordered_set>

namespace mtp {

/// Whether pictures are merged while the game runs.
inline bool __TextureBatchService_Enable = false;

/// What became of the pictures of an area.
struct ResponseMergeResult {
    enum Status { NotRequested = 0, Done = 1, UnderWay = 2 };

    int status = UnderWay;
    int version = 0;
    std::unordered_set<std::string> plists;  ///< The merged sheets.
};

/// Whether a merged font takes the place of another.
struct ResponseMergeFnt {
    bool ok = false;
    int code = 0;
    std::string newFntName;
};

/// Merges the pictures and letters of a part of the game into a few sheets. Switched off, it answers that nothing was
/// merged, and nobody asks again.
class TexBatchService {
public:
    static TexBatchService& getInstance();

    ResponseMergeResult getMergeResult(const std::string& areaId) const { return {}; }
    void requestMerge(const std::string& areaId) {}
    ResponseMergeFnt getMergeResultOfFnt(const std::string& areaId, const std::string& font,
                                         const std::string& text) const {
        return {};
    }
};

}  // namespace mtp
