#pragma once

#include <set>
#include <string>

#include "engine/pictures/SpriteFrame.h"

namespace drovik {

/// Finds the pictures that a scene names. Reader, loaders and timelines all look here.
class SceneFrames {
public:
    std::string rootPath;          ///< Stands before the names of sheets and files; nothing is put between.
    std::set<std::string> sheets;  ///< Searched before all others. Empty for any.
    std::string areaId;            ///< The scene's area of texture batching, or empty.

    /// The frame of this name from `sheet`, which is loaded when needed, or the picture file of this name without one.
    /// Merged sheets of the area come first. With `useDefault`, the stand-in picture in place of a missing one.
    engine::SpriteFrame* getSpriteFrameByName(const std::string& name, const std::string& sheet, bool useDefault);

    /// Adds a sheet to the frame cache, unless it is there.
    void loadSheet(const std::string& path);
    const std::set<std::string>& getLoadedSpriteSheet() const { return _loaded; }

private:
    engine::SpriteFrame* findKnown(const std::string& name, const std::string& sheet);
    engine::SpriteFrame* findMerged(const std::string& name, engine::SpriteFrame* original) const;

    std::set<std::string> _loaded;
};

}  // namespace drovik
