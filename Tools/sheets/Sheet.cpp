#include "sheets/Sheet.h"

#include <algorithm>
#include <numeric>

#include "text/packing/MaxRects.h"

namespace sheets {
namespace {

constexpr int LargestSide = 4096, Step = 16;

/// The smallest rectangle with something visible in it; one pixel when there is nothing.
rbp::Rect findContent(const Picture& picture) {
    int left = picture.width, top = picture.height, right = 0, bottom = 0;
    for (int y = 0; y < picture.height; ++y) {
        for (int x = 0; x < picture.width; ++x) {
            if (!picture.isVisible(x, y)) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    if (right == 0) return {0, 0, 1, 1};
    return {left, top, right - left, bottom - top};
}

/// Draws the content, and around it a copy of its edge.
void draw(const Picture& source, const rbp::Rect& content, const Frame& frame, int edge, Picture& sheet) {
    const int width = frame.turned ? content.height : content.width;
    const int height = frame.turned ? content.width : content.height;
    for (int y = -edge; y < height + edge; ++y) {
        for (int x = -edge; x < width + edge; ++x) {
            const int inX = std::clamp(x, 0, width - 1), inY = std::clamp(y, 0, height - 1);
            sheet.at(frame.x + x, frame.y + y) = frame.turned
                                                     ? source.at(content.x + inY, content.y + content.height - 1 - inX)
                                                     : source.at(content.x + inX, content.y + inY);
        }
    }
}

/// Tries many widths and keeps the smallest area. The places come in the order of the sizes; none when nothing fits.
std::vector<rbp::Rect> place(const std::vector<rbp::RectSize>& sizes, bool turn) {
    std::vector<rbp::Rect> best;
    int64_t bestArea = int64_t(LargestSide) * LargestSide + 1;
    for (int width = Step; width <= LargestSide; width += width < 512 ? Step : width / 16) {
        std::vector<int32_t> remaining(sizes.size()), indices;
        std::iota(remaining.begin(), remaining.end(), 0);
        std::vector<rbp::Rect> placed;
        rbp::MaxRects(width, LargestSide, turn).insert(rbp::BottomLeft, sizes, remaining, placed, indices);
        if (!remaining.empty()) continue;
        int height = 0;
        for (const rbp::Rect& rect : placed) height = std::max(height, rect.y + rect.height);
        const int64_t longer = std::max(width, height),
                      area = longer * std::max<int64_t>(std::min(width, height), longer / 2);
        if (area >= bestArea) continue;
        bestArea = area;
        best.resize(sizes.size());
        for (size_t i = 0; i < placed.size(); ++i) best[indices[i]] = placed[i];
    }
    return best;
}

}  // namespace

Sheet pack(const std::vector<NamedPicture>& pictures, const Options& options) {
    std::vector<rbp::Rect> contents;
    std::vector<rbp::RectSize> sizes;
    for (const auto& [name, picture] : pictures) {
        contents.push_back(options.trim ? findContent(picture) : rbp::Rect{0, 0, picture.width, picture.height});
        sizes.push_back({contents.back().width + 2 * options.edge, contents.back().height + 2 * options.edge});
    }
    const std::vector<rbp::Rect> places = place(sizes, options.turn);
    if (places.empty()) return {};

    Sheet sheet;
    int right = 0, bottom = 0;
    for (const rbp::Rect& place : places) {
        right = std::max(right, place.x + place.width);
        bottom = std::max(bottom, place.y + place.height);
    }
    sheet.picture = Picture(right, bottom);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const Picture& source = pictures[i].picture;
        const rbp::Rect& content = contents[i];
        Frame frame{pictures[i].name, places[i].x + options.edge, places[i].y + options.edge, content.width,
                    content.height};
        frame.turned = places[i].width != sizes[i].width || places[i].height != sizes[i].height;
        frame.offsetX = content.x + content.width / 2. - source.width / 2.;
        frame.offsetY = source.height / 2. - (content.y + content.height / 2.);
        frame.fullWidth = source.width;
        frame.fullHeight = source.height;
        draw(source, content, frame, options.edge, sheet.picture);
        sheet.frames.push_back(std::move(frame));
    }
    return sheet;
}

}  // namespace sheets
