#pragma once

#include <string>
#include <vector>

#include "engine/values/Geometry.h"

namespace vornutils {

/// Something that stands on a rhombus grid. Its lists of cells stay the same while it is there.
class RhombusableItem {
public:
    virtual ~RhombusableItem() = default;

    virtual int getItemZorder() = 0;
    /// Cells that its picture covers: what stands there is behind it.
    virtual const std::vector<engine::Vec2>& getOverlayGrids() = 0;
    /// Cells that it blocks.
    virtual const std::vector<engine::Vec2>& getOccupiedGrids() = 0;
    /// Other cells that belong to it.
    virtual const std::vector<engine::Vec2>& getAttachedGrids() = 0;
    /// Whether walkers may cross it when there is no other way.
    virtual bool isPassable() = 0;
    virtual std::string getItemName() = 0;
};

}  // namespace vornutils
