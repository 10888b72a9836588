/*
 * Reads the pictures that shall be packed, from sheets and from single files, into one list of
 * sprites. addSheet() cuts frames out of a sheet's picture and takes over their offsets and sizes,
 * while addSingle() can trim transparent edges and works these values out itself. Both use cut(),
 * which leaves a border of one pixel around the content. Names that occur twice are dropped at the
 * end, once all sources are read.
 */
#include "text/batching/PackedSprite.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/values/Parse.h"
#include "text/batching/SheetNames.h"

namespace pkr {
namespace {

using engine::Image;
using engine::Value;

// The right and bottom sides lie one past the last pixel: left 2 and width 3 cover the columns 2
// to 4, and right() is 5.
struct Box {
    int left, top, width, height;
    int right() const { return left + width; }
    int bottom() const { return top + height; }
};

// The target always has four bytes. A source without alpha fills three of them, and the fourth
// makes the pixel opaque.
void copyPixel(const Image& picture, int x, int y, uint8_t* target) {
    const uint8_t* source = picture.getPixel(x, y);
    std::copy_n(source, picture.getBytesPerPixel(), target);
    if (!picture.hasAlpha()) target[3] = 255;
}

/// The box and one pixel more on each side. On a sheet that is what lies around it; a single picture's edge fades out.
Image cut(const Image& picture, const Box& box, bool fromSheet) {
    Image part(box.width + 2, box.height + 2);
    for (int y = -1; y <= box.height; ++y) {
        for (int x = -1; x <= box.width; ++x) {
            // These limits decide what the border shows. On a sheet only the edge of the whole
            // picture stops it, so neighbouring pixels come along; for a single picture the box
            // itself does, so its outermost pixels are repeated.
            const int left = fromSheet ? 0 : box.left, right = fromSheet ? picture.getWidth() : box.right();
            const int top = fromSheet ? 0 : box.top, bottom = fromSheet ? picture.getHeight() : box.bottom();
            uint8_t* pixel = part.getPixel(x + 1, y + 1);
            copyPixel(picture, std::clamp(box.left + x, left, right - 1), std::clamp(box.top + y, top, bottom - 1),
                      pixel);
            const bool isBorder = x < 0 || y < 0 || x == box.width || y == box.height;
            // All four channels are halved together, as the colours are multiplied by alpha: (200,
            // 100, 40, 255) becomes (100, 50, 20, 127), the same colour at half strength.
            if (isBorder && !fromSheet) std::for_each_n(pixel, 4, [](uint8_t& channel) { channel /= 2; });
        }
    }
    return part;
}

// ---- Single pictures

bool isVisible(const Image& picture, int x, int y) {
    // Byte 3 is the alpha, so the picture must have one; addSingle() checks that before it trims.
    return picture.getPixel(x, y)[3] != 0;
}

/// Widens a range inside 0 … full by one on each side, then so that it lacks an even number: its middle then lies on a
/// whole pixel of the untrimmed picture.
void widen(int& first, int& last, int full) {
    // With full = 10, the range 3 … 5 first grows to 2 … 6. That lacks 5, an odd number, so it
    // becomes 1 … 6 and lacks 4. If the range starts at 0 there is still room at its end, since an
    // odd number is lacking.
    if (last - first + 1 < full) {
        first = std::max(first - 1, 0);
        last = std::min(last + 1, full - 1);
    }
    if ((full - (last - first + 1)) % 2 == 0) return;
    if (first > 0)
        --first;
    else
        ++last;
}

/// What is left without transparent edges: a single pixel when nothing can be seen.
Box findContent(const Image& picture) {
    const int width = picture.getWidth(), height = picture.getHeight();
    int left = width, right = -1, top = height, bottom = -1;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            if (!isVisible(picture, x, y)) continue;
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = y;
        }
    }
    if (right < 0) return {0, 0, 1, 1};
    widen(left, right, width);
    widen(top, bottom, height);
    return {left, top, right - left + 1, bottom - top + 1};
}

void addSingle(const std::string& file, bool trim, std::vector<Sprite>& sprites) {
    const Image picture = Image::fromFile(file);
    if (!picture) return;
    const int width = picture.getWidth(), height = picture.getHeight();
    const Box box = trim && picture.hasAlpha() ? findContent(picture) : Box{0, 0, width, height};

    Sprite sprite{file.substr(file.find_last_of("/\\") + 1), cut(picture, box, false)};
    sprite.sourceWidth = width;
    sprite.sourceHeight = height;
    const bool isEmpty = box.width == 1 && box.height == 1;
    if (!isEmpty) {
        // The way from the middle of the whole picture to the middle of the box, with y going up.
        // In a 10 x 10 picture, a box at left 1, top 2 of 6 x 4 gives x = 1 + 3 - 5 = -1 and y =
        // 10 - 6 + 2 - 5 = 1. The halves are exact because widen() keeps box and picture both even
        // or both odd.
        sprite.offsetX = box.left + box.width / 2 - width / 2;
        sprite.offsetY = height - box.bottom() + box.height / 2 - height / 2;
    }
    sprites.push_back(std::move(sprite));
}

// ---- Frames of sheets

/// The keys of a frame in a sheet, which depend on the sheet's format.
struct Keys {
    std::string_view rect, offset, size, rotated;
};
constexpr Keys Format3{"textureRect", "spriteOffset", "spriteSourceSize", "textureRotated"};
constexpr Keys OtherFormats{"frame", "offset", "sourceSize", "rotated"};

/// Nothing lies outside of the picture, whatever the sheet says.
void addFrame(const std::string& name, const Value& frame, const Keys& keys, const Image& picture, float scale,
              std::vector<Sprite>& sprites) {
    engine::Rect rect = engine::parseRect(frame[keys.rect].asString());
    const bool rotated = frame[keys.rotated].asBool();
    // Sheets list the upright size. A turned frame at (4, 6) of 30 x 10 covers 10 columns and 30
    // rows, so x runs from 4 to 14 and y from 6 to 36.
    if (rotated) std::swap(rect.size.width, rect.size.height);
    const auto inside = [](float place, int size) { return int(std::clamp(place, 0.f, float(size))); };
    const int left = inside(rect.minX(), picture.getWidth()), right = inside(rect.maxX(), picture.getWidth());
    const int top = inside(rect.minY(), picture.getHeight()), bottom = inside(rect.maxY(), picture.getHeight());
    // Drops frames that have no area or lie wholly beside the picture. One that reaches over the
    // edge was cut down by the clamping above.
    if (left >= right || top >= bottom) return;

    const engine::Vec2 offset = engine::parsePoint(frame[keys.offset].asString());
    const engine::Size whole = engine::parseSize(frame[keys.size].asString());
    // A frame's own ratio replaces the scale; it isn't multiplied with it.
    const Value& ownScale = frame["scaleRatio"];
    sprites.push_back({name, cut(picture, {left, top, right - left, bottom - top}, true), rotated, int(offset.x),
                       int(offset.y), int(whole.width), int(whole.height),
                       ownScale.isNull() ? scale : ownScale.asFloat()});
}

void addSheet(const ImagesInPlist& wanted, float scale, std::vector<Sprite>& sprites) {
    const Value sheet = engine::readPropertyList(wanted.plist);
    const Value &frames = sheet["frames"], &metadata = sheet["metadata"];
    const Image picture = Image::fromFile(mtp::findPictureOfSheet(sheet, wanted.plist));
    if (!picture) return;

    const Value& format = metadata["format"];
    const Keys& keys = format.isNull() || format.asInt() == 3 ? Format3 : OtherFormats;
    // Ratios of sheets add up over several packs: a scale of 0.5 on a sheet that already has 0.5
    // gives 0.25.
    if (!metadata["scaleRatio"].isNull()) scale *= metadata["scaleRatio"].asFloat();
    std::vector<std::string> names = wanted.frames;
    if (names.empty())
        for (const auto& [name, frame] : frames.asMap()) names.push_back(name);
    for (const std::string& name : names) addFrame(name, frames[name], keys, picture, scale, sprites);
}

// None of the pictures that share a name stays, since a lookup by name couldn't tell them apart.
// Two files "coin.png" from different folders both go, with one warning. The counts must be
// complete before the first is erased.
void dropSharedNames(std::vector<Sprite>& sprites) {
    std::map<std::string, int> counts;
    for (const Sprite& sprite : sprites) ++counts[sprite.name];
    for (const auto& [name, count] : counts)
        if (count > 1) base::log::warning("batching", "%d pictures are named \"%s\".", count, name.c_str());
    std::erase_if(sprites, [&](const Sprite& sprite) { return counts[sprite.name] > 1; });
}

}  // namespace

std::vector<Sprite> readSprites(const PackCfg& config) {
    std::vector<Sprite> sprites;
    for (const ImagesInPlist& sheet : config.plists) addSheet(sheet, config.scale, sprites);
    for (const std::string& file : config.singleImages) addSingle(file, config.trim, sprites);
    // Comes last, because a frame of a sheet and a single file can clash too.
    dropSharedNames(sprites);
    return sprites;
}

}  // namespace pkr
