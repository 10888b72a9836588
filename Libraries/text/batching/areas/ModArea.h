#pragma once

#include <string>

#include "text/batching/MergeCenter.h"
#include "text/batching/areas/DataDefault.h"
#include "text/batching/areas/ModAreaDat.h"
#include "text/batching/areas/ModAreaDelegate.h"

namespace mtp {

/// A part of the game whose pictures and letters are merged together, with the state of that.
class ModArea : public TaskInterface, public DataDefault {
public:
    /// Sent when the area's merged pictures can be shown. The data points at its id, a `std::string`.
    static constexpr const char* MergeFinished = "K_EventForMergeFinish";

    /// Nothing is known of it, whatever earlier starts have left.
    ModArea() = default;
    /// Reads what earlier starts have left. The delegate must outlive the area.
    explicit ModArea(std::string areaId, ModAreaDelegate* delegate = nullptr);
    ~ModArea() override;

    const std::string& getAreaId() const { return _areaId; }
    void setAreaId(const std::string& areaId) { _areaId = areaId; }

    ModAreaDat dat;

    // ---- Of the request that is under way

    int requestVersion = 0;
    bool clearOldMergedFrames = false;  ///< Drop the frames of the older merged sheets from the cache.
    bool clearSourceFrames = false;     ///< Drop the frames that were merged.

    /// Further delayed calls fold into the one that waits.
    void saveData(float delay);
    void saveDataNoDelay();
    void toBackground() override { saveDataNoDelay(); }

    // ---- Merging

    float getMergeScale() const override { return dat.scale; }
    std::string getSaveFileNamePrefix() const override;
    void removePreloadSpriteFrame(const Names& frames) override;
    void finishLoadMergePlist(const Names& plists) override { dat.plist = plists; }
    void notifyDrovikRefreshSprite() override;
    void removeAppointedTextures(const Names& textures) override;
    void dealTextureSaved(const Names& plists, const Names& frames) override;

private:
    void readData();

    std::string _areaId;
    ModAreaDelegate* _delegate = nullptr;
};

}  // namespace mtp
