/*
 * Builds the property list of a packed sheet as one XML string. toPropertyList opens the document,
 * lets describe add a dictionary for each frame in the order given, and closes with the metadata;
 * both write their string values through entry. No state is kept between calls and no file is
 * touched, so the caller gets plain text to store.
 */
#include "text/packing/SheetFile.h"

#include "base/Texts.h"

namespace pkr {
namespace {

using base::format;

// Only the text is escaped. The key goes in as it is, so it has to be a literal that is already
// valid XML.
std::string entry(const char* indent, const char* key, const std::string& text) {
    return std::string(indent) + "<key>" + key + "</key><string>" + base::escapeXml(text) + "</string>\n";
}

std::string describe(const Frame& frame, bool withScale) {
    constexpr const char* Indent = "      ";
    std::string text =
        "    <key>" + base::escapeXml(frame.name) + "</key>\n    <dict>\n      <key>aliases</key><array/>\n";
    // A frame at 2, 4 that is 30 wide and 10 high gives "{{2,4},{30,10}}". The size is that of the
    // upright picture, also when the frame is turned.
    text += entry(Indent, "textureRect", format("{{%d,%d},{%d,%d}}", frame.x, frame.y, frame.width, frame.height));
    text += entry(Indent, "spriteOffset", format("{%g,%g}", frame.offsetX, frame.offsetY));
    text += entry(Indent, "spriteSize", format("{%d,%d}", frame.width, frame.height));
    text += entry(Indent, "spriteSourceSize", format("{%d,%d}", frame.fullWidth, frame.fullHeight));
    text += format("      <key>textureRotated</key><%s/>\n", frame.turned ? "true" : "false");
    if (withScale) text += format("      <key>scaleRatio</key><real>%g</real>\n", frame.scale);
    return text + "    </dict>\n";
}

}  // namespace

std::string toPropertyList(const std::vector<Frame>& frames, int width, int height, const std::string& texture,
                           bool mipmaps, std::optional<double> scale) {
    std::string list =
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n<dict>\n  <key>frames</key>\n  <dict>\n";
    // This asks whether a sheet scale was given, not whether it is zero: a given 0 still leaves
    // out the frames' own ratios.
    for (const Frame& frame : frames) list += describe(frame, !scale);
    list += "  </dict>\n  <key>metadata</key>\n  <dict>\n    <key>format</key><integer>3</integer>\n";
    // "demo/ui.png" becomes "ui.png". Without a slash rfind returns npos, and npos + 1 wraps to 0,
    // so the whole name stays.
    list += entry("    ", "textureFileName", texture.substr(texture.rfind('/') + 1));
    list += entry("    ", "realTextureFileName", texture);
    list += entry("    ", "size", format("{%d,%d}", width, height));
    list += entry("    ", "pixelFormat", "RGBA8888");
    list += "    <key>premultiplyAlpha</key><false/>\n";
    if (scale) list += format("    <key>scaleRatio</key><real>%g</real>\n", *scale);
    if (mipmaps) list += "    <key>mipmaps</key><true/>\n";
    list += entry("    ", "smartupdate", "packed");
    return list + "  </dict>\n</dict>\n</plist>\n";
}

}  // namespace pkr
