#include "fonts/Face.h"

#include <map>
#include <memory>
#include <unordered_map>

#include <fontconfig/fontconfig.h>

#include "base/Log.h"
#include "base/SafeFile.h"

namespace fonts {

namespace {

FT_Library library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

auto& openFaces() {
    static auto& faces = *new std::map<std::pair<std::string, int>, std::unique_ptr<Face>>;
    return faces;
}

Face* openFound(FcPattern* found) {
    FcChar8* name = nullptr;
    int index = 0;
    if (!found || FcPatternGetString(found, FC_FILE, 0, &name) != FcResultMatch) return nullptr;
    FcPatternGetInteger(found, FC_INDEX, 0, &index);
    const std::string file = reinterpret_cast<const char*>(name);
    return Face::open(
        file, [&] { return base::readFile(file).value_or(""); }, index);
}

/// A family, or one with its style, such as "Helvetica:bold".
FcPattern* patternOf(const std::string& name) {
    const auto* text = reinterpret_cast<const FcChar8*>(name.c_str());
    FcPattern* pattern = name.find(':') != name.npos ? FcNameParse(text) : nullptr;
    if (!pattern) {
        pattern = FcPatternCreate();
        FcPatternAddString(pattern, FC_FAMILY, text);
    }
    FcPatternAddBool(pattern, FC_SCALABLE, FcTrue);
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    return pattern;
}

Face* match(const std::string& name) {
    FcPattern* pattern = patternOf(name);
    FcResult result = FcResultNoMatch;
    FcPattern* found = FcFontMatch(nullptr, pattern, &result);
    Face* face = openFound(found);
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(pattern);
    if (!face) base::log::error("fonts", "The system has no font, not even for \"%s\"", name.c_str());
    return face;
}

/// All of the system's fonts, the usual one for plain text first. Many have some Chinese letters; the one that has them
/// all stands before those, so that a text is drawn with one font.
const FcFontSet* systemFonts() {
    static const FcFontSet* fonts = [] {
        FcPattern* pattern = patternOf("sans:lang=zh-cn");
        FcResult result = FcResultNoMatch;
        FcFontSet* sorted = FcFontSort(nullptr, pattern, FcTrue, nullptr, &result);
        FcPatternDestroy(pattern);
        return sorted;
    }();
    return fonts;
}

}  // namespace

Face* Face::open(const std::string& name, const std::function<std::string()>& read, int index) {
    const auto [place, isNew] = openFaces().try_emplace({name, index});
    if (!isNew) return place->second.get();

    std::unique_ptr<Face> face(new Face);
    face->_bytes = read();
    const auto* start = reinterpret_cast<const FT_Byte*>(face->_bytes.data());
    if (FT_New_Memory_Face(library(), start, FT_Long(face->_bytes.size()), index, &face->_face) != 0) {
        base::log::warning("fonts", "\"%s\" is no font", name.c_str());
        return nullptr;
    }
    place->second = std::move(face);
    return place->second.get();
}

void Face::addFolder(const std::string& folder) {
    FcConfigAppFontAddDir(nullptr, reinterpret_cast<const FcChar8*>(folder.c_str()));
}

Face* Face::findByName(const std::string& name) {
    static auto& faces = *new std::unordered_map<std::string, Face*>;
    const auto [place, isNew] = faces.try_emplace(name);
    if (isNew) place->second = match(name);
    return place->second;
}

bool Face::isThere(const std::string& family) {
    FcPattern* pattern = FcPatternCreate();
    FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<const FcChar8*>(family.c_str()));
    FcObjectSet* nothing = FcObjectSetCreate();
    FcFontSet* fonts = FcFontList(nullptr, pattern, nothing);
    const bool isThere = fonts && fonts->nfont > 0;
    if (fonts) FcFontSetDestroy(fonts);
    FcObjectSetDestroy(nothing);
    FcPatternDestroy(pattern);
    return isThere;
}

Face* Face::findFor(char32_t point) {
    const FcFontSet* fonts = systemFonts();
    for (int i = 0; fonts && i < fonts->nfont; ++i) {
        FcCharSet* characters = nullptr;
        if (FcPatternGetCharSet(fonts->fonts[i], FC_CHARSET, 0, &characters) != FcResultMatch) continue;
        if (!FcCharSetHasChar(characters, point)) continue;
        // Some fonts promise more than they hold.
        Face* face = openFound(fonts->fonts[i]);
        if (face && face->has(point)) return face;
    }
    return nullptr;
}

}  // namespace fonts
