#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/pictures/SpriteFrame.h"

namespace engine {

class Value;

/// Keeps frames by sheet and name. One name may live in several sheets.
class SpriteFrameCache {
public:
    static SpriteFrameCache& get();

    /// Adds the frames of a sheet, a property list. Once it is loaded, asking again costs next to nothing.
    /// Without a texture, the sheet names its picture, or the WebP, PNG or JPEG file of its own name is taken.
    /// False when sheet or picture are missing.
    bool addSheet(std::string_view plist);
    bool addSheet(std::string_view plist, Texture* texture);
    bool addSheet(std::string_view plist, std::string_view pictureFile);
    bool addSheet(const Value& content, Texture* texture, std::string_view sheetName);
    bool isSheetLoaded(std::string_view plist) const;

    /// Takes the place of a frame with the same name and sheet, and gives the frame this name.
    void addFrame(SpriteFrame* frame, std::string_view name);

    /// The frame that was added last under this name. Null, quietly, when there is none.
    SpriteFrame* getFrame(std::string_view name) const;
    /// Only a frame that came from one of these sheets. An empty set means any.
    SpriteFrame* getFrame(std::string_view name, const std::set<std::string>& sheets) const;
    /// All that came from a sheet, in the order of their names.
    std::vector<SpriteFrame*> getFramesOf(std::string_view plist) const;

    /// From all sheets. Each of them is loaded anew when it is asked for again.
    void removeFrame(std::string_view name);
    void removeSheet(std::string_view plist);
    void removeFramesOf(const Texture* texture);
    void removeAllFrames();

private:
    template <class Condition>
    void removeIf(Condition condition);

    std::map<std::string, std::vector<RefPtr<SpriteFrame>>, std::less<>> _frames;  ///< By name, the newest last.
    std::set<std::string, std::less<>> _sheets;
};

}  // namespace engine
