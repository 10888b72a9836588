#pragma once

#include <string>
#include <vector>

#include "bake/models/Records.h"

namespace engine {
class SpriteFrame;
}

/// Moves the picture of a slot into another region of a texture.
struct VornSkinInfo {
    bake::Tex2F regionStart{1, 1};  ///< The upper left corner of the region.
    bake::Tex2F regionEnd{0, 0};    ///< The lower right corner of the region.
    engine::Vec2 frameSize{1, 1};   ///< The region's size.
    engine::Vec2 sourceSize{1, 1};  ///< The size of the region's texture.
    std::string frameName;          ///< The sprite frame whose texture is drawn. Without it the skin changes nothing.
    std::string extraName;          ///< For the caller.

    /// The skin that shows a frame, which must lie upright in its sheet.
    static VornSkinInfo of(const engine::SpriteFrame& frame);
};

/// The first of the lists, moved into the skin's region. Empty without a list.
std::vector<bake::UVList> calUV(std::vector<bake::UVList> lists, const VornSkinInfo& skin);

namespace bake {

/// What `calUV` makes of a list, a coordinate at a time and without memory of its own.
class SkinnedList {
public:
    /// Both must outlive this, and the list must not be empty.
    SkinnedList(const UVList& list, const VornSkinInfo& skin);

    /// Beyond the list's end, its last one.
    Tex2F operator[](size_t index) const;

private:
    enum class Way { Quad, Mapped, Unchanged, FromPixels };

    Way chooseWay() const;
    Tex2F convert(Tex2F point, Way way) const;
    bool isInRegion(Tex2F point) const;

    const UVList& _list;
    const VornSkinInfo& _skin;
    Way _way;
};

}  // namespace bake
