// make_fonts FOLDER/ LIST: writes NAME.fnt and NAME.png for each line of a list of fonts.

#include <cmath>
#include <cstdio>
#include <sstream>

#include "base/SafeFile.h"
#include "base/Utf8.h"
#include "fonts/Letter.h"
#include "sheets/Sheet.h"

namespace {

/// A line of the list.
struct Wish {
    std::string name;
    int size = 0;
    std::string colour;
    int outline = 0;
    std::string characters, font;
};

struct Range {
    const char* group;
    char32_t first, last;
};

constexpr Range Ranges[] = {
    {"digits", ' ', ' '},
    {"digits", '%', '%'},
    {"digits", '+', ':'},
    {"latin", ' ', '~'},
    {"latin", 0xA0, 0x17F},
    {"latin", 0x2013, 0x2026},
    {"latin", 0x20AC, 0x20AC},
    {"arabic", 0x0600, 0x06FF},
    {"arabic", 0xFB50, 0xFDFF},  // joined forms
    {"arabic", 0xFE70, 0xFEFC},
};

std::vector<char32_t> charactersOf(const std::string& groups, const fonts::Face& face) {
    std::vector<char32_t> result;
    for (const Range& range : Ranges) {
        if (("+" + groups + "+").find(std::string("+") + range.group + "+") == std::string::npos) continue;
        for (char32_t point = range.first; point <= range.last; ++point) {
            if (face.has(point)) result.push_back(point);
        }
    }
    return result;
}

/// A clear pixel all around lets the edges fade when the text is drawn larger.
constexpr int Margin = 1;

sheets::Picture paint(const fonts::Letter& letter, uint32_t colour) {
    if (letter.coverage.empty()) return {1, 1};
    sheets::Picture picture(letter.width + 2 * Margin, letter.height + 2 * Margin);
    std::fill(picture.pixels.begin(), picture.pixels.end(), colour);
    for (int y = 0; y < letter.height; ++y) {
        for (int x = 0; x < letter.width; ++x) {
            picture.at(x + Margin, y + Margin) |= uint32_t(letter.coverage[size_t(y) * letter.width + x]) << 24;
        }
    }
    return picture;
}

/// "#rrggbb" as a clear pixel of that colour.
uint32_t toPixel(const std::string& colour) {
    const unsigned long value = std::strtoul(colour.c_str() + 1, nullptr, 16);
    return uint32_t((value >> 16 & 0xFF) | (value & 0xFF00) | (value & 0xFF) << 16);
}

/// Empty, or what went wrong.
std::string make(const Wish& wish, const std::string& folder) {
    if (wish.font.empty() || wish.size < 1 || wish.colour.size() != 7) {
        return "a line has name, size, colour, outline, characters and font";
    }
    const fonts::Face* face = fonts::Face::findByName(wish.font);
    if (!face) return "there is no font";
    FT_Set_Pixel_Sizes(face->get(), 0, FT_UInt(wish.size));
    const FT_Size_Metrics& metrics = face->get()->size->metrics;
    const int base = int(std::ceil(double(metrics.ascender) / 64));

    std::ostringstream lines;
    std::vector<sheets::NamedPicture> pictures;
    std::vector<std::string> ends;
    for (const char32_t point : charactersOf(wish.characters, *face)) {
        const fonts::Letter letter = fonts::draw(*face, FT_Get_Char_Index(face->get(), point), wish.outline);
        FT_Load_Char(face->get(), point, fonts::LoadFlags);
        std::ostringstream end;
        end << " xoffset=" << letter.left - Margin << " yoffset=" << base - letter.top - Margin
            << " xadvance=" << std::lround(double(face->get()->glyph->advance.x) / 64) << " page=0 chnl=0 letter=\"";
        std::string text;
        base::appendUtf8(text, point);
        ends.push_back(end.str() + text + "\"\n");
        pictures.push_back({std::to_string(uint32_t(point)), paint(letter, toPixel(wish.colour))});
    }
    const sheets::Sheet sheet = sheets::pack(pictures, {.trim = false, .turn = false});
    if (sheet.frames.size() != pictures.size()) return "the characters don't fit on one page";

    const std::string page = wish.name.substr(wish.name.rfind('/') + 1) + ".png";
    lines << "info face=\"" << wish.font << "\" size=" << wish.size << " spacing=1,1\ncommon lineHeight="
          << base + int(std::ceil(double(-metrics.descender) / 64)) << " base=" << base
          << " scaleW=" << sheet.picture.width << " scaleH=" << sheet.picture.height << " pages=1 packed=0\npage id=0 file=\""
          << page << "\"\nchars count=" << pictures.size() << "\n";
    for (const sheets::Frame& frame : sheet.frames) {
        const auto picture = std::find_if(pictures.begin(), pictures.end(),
                                          [&](const sheets::NamedPicture& each) { return each.name == frame.name; });
        lines << "char id=" << frame.name << " x=" << frame.x << " y=" << frame.y << " width=" << frame.width
              << " height=" << frame.height << ends[size_t(picture - pictures.begin())];
    }
    const bool written = sheets::writePng(folder + wish.name + ".png", sheet.picture) &&
                         base::replaceFile(folder + wish.name + ".fnt", lines.str());
    return written ? "" : "can't write the font";
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "make_fonts FOLDER/ LIST\n");
        return 2;
    }
    std::istringstream list(base::readFile(arguments[2]).value_or(""));
    std::string line;
    for (int number = 1; std::getline(list, line); ++number) {
        if (line.empty() || line[0] == '#') continue;
        Wish wish;
        std::istringstream words(line);
        words >> wish.name >> wish.size >> wish.colour >> wish.outline >> wish.characters >> std::ws;
        std::getline(words, wish.font);
        const std::string fault = make(wish, arguments[1]);
        if (fault.empty()) continue;
        std::fprintf(stderr, "%s:%d: error: %s\n", arguments[2], number, fault.c_str());
        return 1;
    }
    return 0;
}
