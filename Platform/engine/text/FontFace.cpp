/*
 * Opens font files with FreeType and finds the system's fonts through Fontconfig. A name is tried
 * as a file first and as a family second, while a single character goes through the sorted system
 * fonts until one really holds it. Both ways end in FontFace::open, whose map owns the faces, so
 * the pointers handed out stay good.
 */
#include "engine/text/FontFace.h"

#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include <fontconfig/fontconfig.h>

#include "base/Log.h"
#include "engine/files/Files.h"

namespace engine {

namespace {

FT_Library library() {
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// The file name belongs to the pattern, so the pattern must outlive this call. Without an
// FC_INDEX, face 0 of the file is taken.
FontFace* openFound(FcPattern* found) {
    FcChar8* file = nullptr;
    int index = 0;
    if (!found || FcPatternGetString(found, FC_FILE, 0, &file) != FcResultMatch) return nullptr;
    FcPatternGetInteger(found, FC_INDEX, 0, &index);
    return FontFace::open(reinterpret_cast<const char*>(file), index);
}

// The caller destroys the pattern. Both substitutions must run before matching, since they add the
// configured aliases and defaults.
FcPattern* prepared(const char* family) {
    FcPattern* pattern = FcPatternCreate();
    FcPatternAddString(pattern, FC_FAMILY, reinterpret_cast<const FcChar8*>(family));
    FcPatternAddBool(pattern, FC_SCALABLE, FcTrue);
    FcConfigSubstitute(nullptr, pattern, FcMatchPattern);
    FcDefaultSubstitute(pattern);
    return pattern;
}

FontFace* findByFamily(const std::string& family) {
    FcPattern* pattern = prepared(family.c_str());
    FcResult result = FcResultNoMatch;
    FcPattern* found = FcFontMatch(nullptr, pattern, &result);
    FontFace* face = openFound(found);
    if (found) FcPatternDestroy(found);
    FcPatternDestroy(pattern);
    if (!face) base::log::error("text", "The system has no font, not even for \"%s\"", family.c_str());
    return face;
}

/// All of the system's fonts, the usual one for plain text first.
const FcFontSet* systemFonts() {
    static const FcFontSet* fonts = [] {
        FcPattern* pattern = prepared("sans");
        FcResult result = FcResultNoMatch;
        // FcTrue drops fonts that add no character to those before them, which keeps the search in
        // openFor short.
        FcFontSet* sorted = FcFontSort(nullptr, pattern, FcTrue, nullptr, &result);
        FcPatternDestroy(pattern);
        return sorted;
    }();
    return fonts;
}

}  // namespace

FontFace* FontFace::open(const std::string& file, int index) {
    static auto& faces = *new std::map<std::pair<std::string, int>, std::unique_ptr<FontFace>>;
    // The entry is made before the file is read and stays null on failure, so a bad file is read
    // and logged only once.
    const auto [place, isNew] = faces.try_emplace({file, index});
    if (!isNew) return place->second.get();

    std::unique_ptr<FontFace> face(new FontFace);
    face->_bytes = Files::get().readText(file);
    // FreeType doesn't copy the bytes, so _bytes must stay unchanged as long as the face is used.
    // Moving the unique_ptr afterwards leaves them where they are.
    if (FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(face->_bytes.data()),
                           FT_Long(face->_bytes.size()), index, &face->_face) != 0) {
        base::log::warning("text", "\"%s\" is no font", file.c_str());
        return nullptr;
    }
    place->second = std::move(face);
    return place->second.get();
}

FontFace* FontFace::openByName(const std::string& name) {
    const std::string file = Files::get().getFullPath(name);
    FontFace* face = file.empty() ? nullptr : open(file);
    if (face) return face;

    static auto& families = *new std::unordered_map<std::string, FontFace*>;
    const auto [place, isNew] = families.try_emplace(name);
    if (isNew) place->second = findByFamily(name);
    return place->second;
}

FontFace* FontFace::openFor(char32_t point) {
    const FcFontSet* fonts = systemFonts();
    for (int i = 0; fonts && i < fonts->nfont; ++i) {
        FcCharSet* characters = nullptr;
        if (FcPatternGetCharSet(fonts->fonts[i], FC_CHARSET, 0, &characters) != FcResultMatch) continue;
        if (!FcCharSetHasChar(characters, point)) continue;
        // Some fonts promise more than they hold.
        FontFace* face = openFound(fonts->fonts[i]);
        if (face && face->has(point)) return face;
    }
    return nullptr;
}

}  // namespace engine
