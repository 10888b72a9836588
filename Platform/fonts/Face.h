#pragma once

#include <functional>
#include <string>

#include <ft2build.h>
#include FT_FREETYPE_H

namespace fonts {

/// A font file that is open, once for all sizes. Lives as long as the program; one thread uses it.
class Face {
public:
    /// `name` is what it is known and logged by; `read` gives the file's content and is asked only for a new one. Null,
    /// with one log line, when it is no font.
    static Face* open(const std::string& name, const std::function<std::string()>& read, int index = 0);

    /// From now on the fonts in this folder count as the system's. Comes before the first look-up; no folder is none.
    static void addFolder(const std::string& folder);

    /// The system's font that comes closest to a name such as "Helvetica" or "Helvetica:bold". Null, with one log
    /// line, only when the system has no font at all.
    static Face* findByName(const std::string& name);

    /// Whether the system has a font of this family, under any of its names.
    static bool isThere(const std::string& family);

    /// One of the system's fonts that has this character, or null.
    static Face* findFor(char32_t point);

    FT_Face get() const { return _face; }
    bool has(char32_t point) const { return FT_Get_Char_Index(_face, point) != 0; }

private:
    Face() = default;

    std::string _bytes;
    FT_Face _face = nullptr;
};

}  // namespace fonts
