#pragma once

#include "JigsawGame/model/JigsawItem.h"
#include "JigsawGame/views/Callback.h"
#include "engine/nodes/Node.h"

namespace ns_JigsawPlay {

/// The page with all pictures, in a list that scrolls, three in a row.
class IShowAlbumView {
public:
    virtual ~IShowAlbumView() = default;

    /// Makes rows and items ahead of the first opening: at once, or so many in a frame until each pool has `target`.
    virtual void initPools() = 0;
    virtual void preInitPools(int target, int perFrame) = 0;

    /// In place of the page that is open. There are levels for every item, and dates for the finished ones.
    virtual void show(const std::vector<JigsawItem>& items, const std::vector<std::string>& rewardTimes,
                      const std::vector<int>& startLevels, const std::vector<int>& endLevels) = 0;
    /// A picture is tapped.
    virtual void setCB_Select(std::function<void(int index)> callback) = 0;
    /// The player wants the page closed.
    virtual void setCB_Close(Callback callback) = 0;
    virtual void removeUI() = 0;

    engine::WeakPtr<engine::Node> parentNode;
};

}  // namespace ns_JigsawPlay
