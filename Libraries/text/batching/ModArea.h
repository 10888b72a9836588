#pragma once

#include <string>

#include "text/batching/DataDefault.h"
#include "text/batching/MergeCenter.h"
#include "text/batching/ModAreaDat.h"

namespace mtp {

/// A part of the game whose pictures and letters are merged together, with the state of that.
class ModArea : public TaskInterface, public DataDefault {
public:
    /// Sent when the area's merged pictures can be shown. The data points at its id, a `std::string`.
    static constexpr const char* MergeFinished = "K_EventForMergeFinish";

    /// Reads what earlier starts have left.
    explicit ModArea(std::string areaId);
    ~ModArea() override;

    const std::string& getAreaId() const { return _areaId; }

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
    void removePreloadSpriteFrame() override;
    void finishLoadMergePlist(const Names& plists) override { dat.plist = plists; }
    void notifyDrovikRefreshSprite() override;
    void dealTextureSaved(const Names& plists) override;

private:
    void readData();

    std::string _areaId;
};

}  // namespace mtp
