/*
 * Reads a sheet's property list and describes its frames as pictures to be packed. CreateImages
 * finds the sheet's picture, format and scale once, then has createImageSt turn each wanted frame
 * into an entry. Entries are appended, so several sheets can gather in one list.
 */
#include "text/batching/sheets/Image_st.h"

#include "engine/files/PropertyList.h"
#include "engine/values/Parse.h"
#include "text/batching/sheets/SheetNames.h"

namespace pkr {
namespace {

using engine::Value;

/// The keys of a frame in a sheet, which depend on the sheet's format.
struct Keys {
    std::string_view rect, offset, size, rotated;
};
constexpr Keys Format3{"textureRect", "spriteOffset", "spriteSourceSize", "textureRotated"};
constexpr Keys OtherFormats{"frame", "offset", "sourceSize", "rotated"};

}  // namespace

void Image_st::CreateImages(const std::string& plist, const std::vector<std::string>& frameNames, float scale,
                            std::vector<Image_st>& images) {
    const Value sheet = engine::readPropertyList(plist);
    const Value &frames = sheet["frames"], &metadata = sheet["metadata"];
    const std::string texture = mtp::findPictureOfSheet(sheet, plist);
    // A sheet that names no format is read with the keys of format 3.
    const int format = metadata["format"].isNull() ? 3 : metadata["format"].asInt();
    // The sheet's ratio multiplies the caller's scale, but a frame's own ratio replaces the
    // product: 0.5 with a sheet ratio of 2 gives 1, while a frame with 0.25 gets 0.25.
    if (!metadata["scaleRatio"].isNull()) scale *= metadata["scaleRatio"].asFloat();

    std::vector<std::string> names = frameNames;
    if (names.empty())
        for (const auto& [name, frame] : frames.asMap()) names.push_back(name);
    for (const std::string& name : names)
        if (!frames[name].isNull()) images.push_back(createImageSt(frames[name], texture, name, format, scale));
}

Image_st Image_st::createImageSt(const Value& frame, const std::string& texturePath, const std::string& frameName,
                                 int format, float scale) {
    const Keys& keys = format == 3 ? Format3 : OtherFormats;
    Image_st image{.texturePath = texturePath,
                   .frameName = frameName,
                   .fromSheet = true,
                   .sourceRotated = frame[keys.rotated].asBool(),
                   .rect = engine::parseRect(frame[keys.rect].asString()),
                   .offset = engine::parsePoint(frame[keys.offset].asString()),
                   .sourceSize = engine::parseSize(frame[keys.size].asString()),
                   .scale = frame["scaleRatio"].isNull() ? scale : frame["scaleRatio"].asFloat()};
    // The property list gives the upright size, but the rect has to cover the pixels as stored: a
    // turned frame of 30 by 10 takes 10 by 30 on the sheet.
    if (image.sourceRotated) std::swap(image.rect.size.width, image.rect.size.height);
    return image;
}

}  // namespace pkr
