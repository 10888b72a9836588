#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <unordered_set>

#include "text/batching/MergeRequest.h"
#include "text/batching/areas/ModAreaDelegate.h"

namespace engine {
class SpriteFrame;
}

namespace mtp {

class ModArea;
class PickNewFontTaskManager;

/// Whether pictures are merged while the game runs.
inline bool __TextureBatchService_Enable = true;

/// What became of the pictures of an area.
struct ResponseMergeResult {
    enum Status { NotRequested = 0, Done = 1, UnderWay = 2 };

    int status = UnderWay;
    int version = 0;
    std::unordered_set<std::string> plists;  ///< The merged sheets, once they can be used.
};

/// Whether a merged font takes the place of another.
struct ResponseMergeFnt {
    enum Code { Known = 0, LacksLetters = 2, NotBuilt = 3, Unknown = 4, IsMergedItself = 10 };

    bool ok = false;
    int code = 0;
    std::string newFntName;
};

/// Merges the pictures and letters of a part of the game, an area, into a few sheets, so that its screens are drawn in
/// fewer steps. What was merged is used again at the next start.
///
/// All pictures and letters that an area was ever asked for stay on its sheets. Switched off, the service answers that
/// a merge is under way, and does nothing.
class TexBatchService : public ModAreaDelegate {
public:
    static TexBatchService& getInstance();
    TexBatchService();
    ~TexBatchService() override;

    // ---- Requests, in the order in which they come. `K_EventForMergeFinish` tells of the end.

    /// Keeps a request until the area is asked for.
    void preSetMerge(const RequestMergeImage& images, const RequestMergeFont1& fonts);
    /// Starts the request that is kept for the area, if there is one.
    void requestMerge(const std::string& areaId);
    void requestMerge(const RequestMergeImage& images, const RequestMergeFont1& fonts);

    /// Lets the area's screens look for merged pictures again, as after a merge.
    void notifyMergeFinish(std::string areaId);

    /// The last step of a request, once its fonts are built. An area that hasn't changed counts as merged.
    void startMerge(ModArea& area, bool changed);
    void errorMessage(const std::string&, const std::string&) {}

    // ---- Results

    ResponseMergeResult getMergeResult(const std::string& areaId);
    // The area's result when it has such a picture or frame, else the answer of a service that is switched off.
    ResponseMergeResult getMergeResultOfSigleImg(const std::string& areaId, const std::string& name);
    ResponseMergeResult getMergeResultOfPlist(const std::string& areaId, const std::string& name);
    /// The font to use in place of another for this text.
    ResponseMergeFnt getMergeResultOfFnt(const std::string& areaId, const std::string& font, const std::string& text);

    /// Made on first use.
    ModArea& getArea(const std::string& areaId);

private:
    void checkMergeTask();
    void updateMergeArea(const MergeTaskData& task);
    void updateRequestFont(const RequestMergeFont1& request, ModArea& area);
    /// Whether the smaller font's name stands for another font, or for one of another area.
    bool isFontNameTaken(const RequestMergeFont1::ReqFnt& wanted, const ModArea& area) const;
    bool updateRequestPlist(const RequestMergeImage& request, ModArea& area);
    void endPickNewFontTask(ModArea& area, bool changed);
    bool pickFnt2Plist(ModArea& area);
    engine::SpriteFrame* findFontPage(const std::string& fontFile, const std::string& page);

    std::map<std::string, std::unique_ptr<ModArea>> _areas;
    std::map<std::string, MergeTaskData> _presetTasks;
    std::deque<MergeTaskData> _taskQueue;
    std::unique_ptr<PickNewFontTaskManager> _picking;  ///< Of the request that is under way.
};

}  // namespace mtp
