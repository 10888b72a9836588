/*
 * Turns the sheets and single pictures of a pack into sprites whose pixels carry a border of one
 * pixel. readSprites first gathers a list of images, then sends each frame of a sheet through
 * cutFrame and each file of its own through deal_single_img_metrics, which may trim it. Both ways
 * end in cut, which copies the pixels and builds the border. Names are compared last, over what
 * could really be read, so the sprites handed out have unique names.
 */
#include "text/batching/sheets/PackedSprite.h"

#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "text/batching/sheets/Image_st.h"

namespace pkr {
namespace {

using engine::Image;

// right and bottom lie just past the box: left 2 and width 3 give right 5, for the columns 2 to 4.
struct Box {
    int left, top, width, height;
    int right() const { return left + width; }
    int bottom() const { return top + height; }
};

// The target needs room for four bytes. A picture without alpha doesn't fill the fourth, so it is
// made opaque here.
void copyPixel(const Image& picture, int x, int y, uint8_t* target) {
    const uint8_t* source = picture.getPixel(x, y);
    std::copy_n(source, picture.getBytesPerPixel(), target);
    if (!picture.hasAlpha()) target[3] = 255;
}

/// The box and one pixel more on each side. On a sheet that is what lies around it; a single picture's edge fades out.
Image cut(const Image& picture, const Box& box, bool fromSheet) {
    // A box of 10 × 6 gives a part of 12 × 8, and the box's own pixel (0, 0) lands at (1, 1).
    Image part(box.width + 2, box.height + 2);
    for (int y = -1; y <= box.height; ++y) {
        for (int x = -1; x <= box.width; ++x) {
            // The limits within which a border pixel may be read. On a sheet the neighbouring
            // pixels count, and at the sheet's own edge the last pixel repeats; for a single
            // picture the box's edge pixels repeat.
            const int left = fromSheet ? 0 : box.left, right = fromSheet ? picture.getWidth() : box.right();
            const int top = fromSheet ? 0 : box.top, bottom = fromSheet ? picture.getHeight() : box.bottom();
            uint8_t* pixel = part.getPixel(x + 1, y + 1);
            copyPixel(picture, std::clamp(box.left + x, left, right - 1), std::clamp(box.top + y, top, bottom - 1),
                      pixel);
            const bool isBorder = x < 0 || y < 0 || x == box.width || y == box.height;
            // Halves alpha along with the colours: an opaque edge pixel with red 200 gets a
            // neighbour with red 100 and alpha 127.
            if (isBorder && !fromSheet) std::for_each_n(pixel, 4, [](uint8_t& channel) { channel /= 2; });
        }
    }
    return part;
}

// ---- Single pictures

bool isVisible(const Image& picture, int x, int y) {
    // Reads the fourth byte of the pixel, so the picture must have alpha; deal_single_img_metrics
    // checks that before it trims.
    return picture.getPixel(x, y)[3] != 0;
}

/// Widens a range inside 0 … full by one on each side, then so that it lacks an even number: its middle then lies on a
/// whole pixel of the untrimmed picture.
void widen(int& first, int& last, int full) {
    // In a full width of 10, the range 3 to 5 becomes 2 to 6. That lacks 5 pixels, an odd number,
    // so it grows once more to 1 to 6 and lacks 4.
    if (last - first + 1 < full) {
        first = std::max(first - 1, 0);
        last = std::min(last + 1, full - 1);
    }
    // An odd lack means that at least one pixel is missing. So if first is already 0, last can
    // still grow without leaving the picture.
    if ((full - (last - first + 1)) % 2 == 0) return;
    if (first > 0)
        --first;
    else
        ++last;
}

/// What is left without transparent edges: a single pixel when nothing can be seen.
Box findContent(const Image& picture) {
    const int width = picture.getWidth(), height = picture.getHeight();
    // The ranges start inside out, so the first visible pixel replaces all four values, and right
    // stays -1 if there is none.
    int left = width, right = -1, top = height, bottom = -1;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (!isVisible(picture, x, y)) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            // Rows are visited downwards, so the latest visible one is the lowest.
            bottom = y;
        }
    }
    if (right < 0) return {0, 0, 1, 1};
    widen(left, right, width);
    widen(top, bottom, height);
    return {left, top, right - left + 1, bottom - top + 1};
}

// ---- All pictures of a pack

/// Nothing lies outside of the picture, whatever the sheet says; nothing at all when the frame lies beside it.
std::optional<Sprite> cutFrame(const Image_st& frame, const Image& picture) {
    const engine::Rect& rect = frame.rect;
    // Clamps before the conversion, so that places far outside can't leave the range of int.
    // Fractions are cut off.
    const auto inside = [](float place, int size) { return int(std::clamp(place, 0.f, float(size))); };
    const int left = inside(rect.minX(), picture.getWidth()), right = inside(rect.maxX(), picture.getWidth());
    const int top = inside(rect.minY(), picture.getHeight()), bottom = inside(rect.maxY(), picture.getHeight());
    // On a sheet 100 pixels wide, a frame from 90 to 120 keeps its columns 90 to 99. One from 120
    // to 150 has both ends at 100 and is dropped.
    if (left >= right || top >= bottom) return {};
    // Offset and source size stay those of the sheet, without their fractions, even if the frame
    // was clamped.
    return Sprite{frame.frameName,
                  cut(picture, {left, top, right - left, bottom - top}, true),
                  frame.sourceRotated,
                  int(frame.offset.x),
                  int(frame.offset.y),
                  int(frame.sourceSize.width),
                  int(frame.sourceSize.height),
                  frame.scale};
}

/// Each once, however often it is listed.
std::vector<Image_st> collectImages(const PackCfg& config) {
    std::vector<Image_st> images;
    for (const ImagesInPlist& sheet : config.plists)
        Image_st::CreateImages(sheet.plist, sheet.frames, config.scale, images);
    // Files that can't be found are left out. The name is what follows the last slash of either
    // kind; without one, npos + 1 is 0 and the whole text is the name.
    for (const std::string& file : config.singleImages)
        if (const std::string path = engine::Files::get().getFullPath(file); !path.empty())
            images.push_back(Image_st::CreateOneImage(path, file.substr(file.find_last_of("/\\") + 1)));
    // Path and name count together: equal names from different textures both stay here and are
    // left to dropSharedNames.
    std::set<std::pair<std::string, std::string>> seen;
    std::erase_if(images,
                  [&](const Image_st& image) { return !seen.emplace(image.texturePath, image.frameName).second; });
    return images;
}

// Drops every bearer of a shared name, not all but one: of three pictures with the same name none
// is left. Hence the names are counted before anything is erased.
void dropSharedNames(std::vector<Sprite>& sprites) {
    std::map<std::string, int> counts;
    for (const Sprite& sprite : sprites) ++counts[sprite.name];
    for (const auto& [name, count] : counts)
        if (count > 1) base::log::warning("batching", "%d pictures are named \"%s\".", count, name.c_str());
    std::erase_if(sprites, [&](const Sprite& sprite) { return counts[sprite.name] > 1; });
}

}  // namespace

Image getspritedata(const std::string& path) {
    return Image::fromFile(path);
}

void deal_trim_metrics(const Image& picture, Sprite& sprite) {
    const Box box = findContent(picture);
    sprite.pixels = cut(picture, box, false);
    // A visible pixel is widened to more than this unless the picture itself is 1 × 1, where both
    // offsets would be 0 anyway.
    if (box.width == 1 && box.height == 1) return;  // nothing can be seen
    // The distance from the picture's middle to that of the box. For a width of 10 and a box with
    // left 1 and width 6 it is 1 + 3 - 5 = -1.
    sprite.offsetX = box.left + box.width / 2 - picture.getWidth() / 2;
    // Measured from the lower edge, so up is positive: with height 10, top 1 and box height 6 it
    // is 10 - 7 + 3 - 5 = 1.
    sprite.offsetY = picture.getHeight() - box.bottom() + box.height / 2 - picture.getHeight() / 2;
}

bool deal_single_img_metrics(const PackCfg& config, const std::string& path, Sprite& sprite) {
    const Image picture = getspritedata(path);
    if (!picture) return false;
    sprite.sourceWidth = picture.getWidth();
    sprite.sourceHeight = picture.getHeight();
    // Without alpha there are no transparent edges to find, so the whole picture is taken and the
    // offsets stay as they were.
    if (config.trim && picture.hasAlpha())
        deal_trim_metrics(picture, sprite);
    else
        sprite.pixels = cut(picture, {0, 0, picture.getWidth(), picture.getHeight()}, false);
    return true;
}

std::vector<Sprite> readSprites(const PackCfg& config) {
    std::vector<Sprite> sprites;
    std::string sheetPath;  // Frames of one sheet follow each other.
    Image sheet;
    for (const Image_st& image : collectImages(config)) {
        if (image.fromSheet) {
            // Remembers the path in the same step, so a sheet is read once for a run of its
            // frames, not once per frame.
            if (image.texturePath != sheetPath) sheet = getspritedata(sheetPath = image.texturePath);
            if (auto sprite = cutFrame(image, sheet)) sprites.push_back(std::move(*sprite));
        } else if (Sprite sprite{image.frameName}; deal_single_img_metrics(config, image.texturePath, sprite)) {
            sprites.push_back(std::move(sprite));
        }
    }
    // Comes after the reading, so pictures that gave no sprite don't make a name count as shared.
    dropSharedNames(sprites);
    return sprites;
}

}  // namespace pkr
