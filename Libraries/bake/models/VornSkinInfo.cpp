/*
 * Fits a slot's texture coordinates to the part of a texture that a skin shows. A skin made from a
 * sprite frame holds that part both as shares of the texture and as sizes. SkinnedList then
 * settles once, in its constructor, how to read the list, and converts a coordinate whenever one
 * is asked for; calUV collects the results in a list of its own.
 */
#include "bake/models/VornSkinInfo.h"

#include "engine/pictures/SpriteFrame.h"

VornSkinInfo VornSkinInfo::of(const engine::SpriteFrame& frame) {
    const engine::Rect& rect = frame.getRect();
    const engine::Size all = frame.getTexture()->getContentSize();
    return {{rect.origin.x / all.width, rect.origin.y / all.height},
            {(rect.origin.x + rect.size.width) / all.width, (rect.origin.y + rect.size.height) / all.height},
            {rect.size.width, rect.size.height},
            {all.width, all.height},
            frame.getName(),
            {}};
}

std::vector<bake::UVList> calUV(std::vector<bake::UVList> lists, const VornSkinInfo& skin) {
    if (lists.empty()) return {};
    const bake::SkinnedList skinned(lists[0], skin);
    bake::UVList moved(lists[0].size());
    for (size_t i = 0; i < moved.size(); ++i) moved[i] = skinned[i];
    return {std::move(moved)};
}

namespace bake {

SkinnedList::SkinnedList(const UVList& list, const VornSkinInfo& skin) : _list(list), _skin(skin), _way(chooseWay()) {}

/// A mesh doesn't say what its coordinates count in, so the way that brings most of them into the region is taken.
SkinnedList::Way SkinnedList::chooseWay() const {
    // Four coordinates count as a whole rectangle whatever their values, and operator[] gives the
    // region's corners from lower right over lower left and upper left to upper right.
    if (_list.size() == 4) return Way::Quad;
    int mapped = 0, unchanged = 0, fromPixels = 0;
    for (const Tex2F point : _list) {
        mapped += isInRegion(convert(point, Way::Mapped));
        unchanged += isInRegion(point);
        fromPixels += (point.u > 1 || point.v > 1) && isInRegion(convert(point, Way::FromPixels));
    }
    // The 1 keeps a list without any fitting pixel coordinate from being taken as pixels when all
    // three counts are 0.
    if (fromPixels >= std::max({1, mapped, unchanged})) return Way::FromPixels;
    return mapped > unchanged ? Way::Mapped : Way::Unchanged;
}

Tex2F SkinnedList::operator[](size_t index) const {
    index = std::min(index, _list.size() - 1);
    if (_way != Way::Quad) return convert(_list[index], _way);
    const Tex2F start = _skin.regionStart, end = _skin.regionEnd;
    const Tex2F corners[] = {end, {start.u, end.v}, start, {end.u, start.v}};
    return corners[index];
}

Tex2F SkinnedList::convert(Tex2F point, Way way) const {
    if (way == Way::Unchanged) return point;
    const engine::Vec2 size = _skin.frameSize;
    // With a frame 50 wide in a texture 200 wide and a region from 0.25, a u of 25 becomes 0.5 and
    // then 0.25 + 0.5 * 0.25 = 0.375.
    if (way == Way::FromPixels) point = {point.u / (size.x > 0 ? size.x : 1), point.v / (size.y > 0 ? size.y : 1)};
    return {_skin.regionStart.u + point.u * (size.x / _skin.sourceSize.x),
            _skin.regionStart.v + point.v * (size.y / _skin.sourceSize.y)};
}

bool SkinnedList::isInRegion(Tex2F point) const {
    constexpr float Margin = 0.001f;
    return point.u >= _skin.regionStart.u - Margin && point.u <= _skin.regionEnd.u + Margin &&
           point.v >= _skin.regionStart.v - Margin && point.v <= _skin.regionEnd.v + Margin;
}

}  // namespace bake
