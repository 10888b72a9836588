// make_fonts FOLDER/ LIST: writes NAME.fnt and NAME.png for each line of a list of fonts.

#include <cmath>
#include <cstdio>
#include <set>
#include <sstream>

#include "Accents.h"
#include "base/SafeFile.h"
#include "base/Utf8.h"
#include "fonts/Letter.h"
#include "sheets/Picture.h"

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
    {"digits", ' ', ' '},       {"digits", '%', '%'},       {"digits", '+', ':'},
    {"latin", ' ', '~'},        {"latin", 0xA0, 0x17F},     {"latin", 0x2013, 0x2026},
    {"latin", 0x20AC, 0x20AC},  {"arabic", 0x0600, 0x06FF}, {"arabic", 0xFB50, 0xFDFF},  // joined forms
    {"arabic", 0xFE70, 0xFEFC}, {"joined", 0xFE70, 0xFEFC},
};

/// All of a file of texts, or of "FILE:PREFIX" the texts of the keys that begin so.
std::string readTexts(const std::string& name) {
    const size_t colon = name.find(':');
    const std::string all = base::readFile(name.substr(0, colon) + ".texts").value_or("");
    if (colon == name.npos) return all;
    std::string chosen;
    std::istringstream lines(all);
    bool isChosen = false;
    for (std::string line; std::getline(lines, line);) {
        if (!line.starts_with(' '))
            isChosen = line.starts_with(name.substr(colon + 1));
        else if (isChosen)
            chosen += line;
    }
    return chosen;
}

/// `content` is the folder below which files with characters are found.
std::set<char32_t> charactersOf(const std::string& groups, const std::string& content) {
    std::set<char32_t> result;
    std::istringstream names(groups);
    for (std::string name; std::getline(names, name, '+');) {
        for (const Range& range : Ranges)
            for (char32_t point = range.first; name == range.group && point <= range.last; ++point)
                result.insert(point);
        if (name.find('/') == name.npos) continue;
        const auto text = base::toCodePoints(readTexts(content + name));
        for (const char32_t point : text.value_or(U""))
            if (point >= ' ') result.insert(point);
    }
    return result;
}

struct Character {
    char32_t point;
    fonts::Letter letter;
    long advance;
    int x = 0, y = 0;  ///< Of the letter on the page.
};

long advanceOf(const fonts::Face& face, char32_t point) {
    FT_Load_Char(face.get(), point, fonts::LoadFlags);
    return std::lround(double(face.get()->glyph->advance.x) / 64);
}

/// Each letter comes from the first font that has it, or its parts.
std::vector<Character> draw(const Wish& wish, const std::string& content,
                            const std::vector<const fonts::Face*>& faces) {
    std::vector<Character> result;
    for (const char32_t point : charactersOf(wish.characters, content)) {
        for (const fonts::Face* face : faces) {
            if (face->has(point)) {
                const uint32_t glyph = FT_Get_Char_Index(face->get(), point);
                result.push_back({point, fonts::draw(*face, glyph, wish.outline), advanceOf(*face, point)});
                break;
            }
            if (const auto composed = composeAccented(*face, point, wish.outline)) {
                result.push_back({point, composed->letter, advanceOf(*face, composed->base)});
                break;
            }
        }
    }
    return result;
}

/// A clear pixel around each letter lets its edges fade when the text is drawn larger.
constexpr int Margin = 1;

/// Puts the letters on a page, row by row, and paints them there.
sheets::Picture paint(std::vector<Character>& characters, uint32_t colour) {
    int area = 0, width = 64;
    for (const Character& each : characters) area += (each.letter.width + 3) * (each.letter.height + 3);
    while (width * width < area) width *= 2;

    int x = 0, y = 0, rowHeight = 0;
    for (Character& each : characters) {
        if (x + each.letter.width + 2 * Margin > width) {
            y += std::exchange(rowHeight, 0);
            x = 0;
        }
        each.x = x + Margin;
        each.y = y + Margin;
        x += each.letter.width + 2 * Margin;
        rowHeight = std::max(rowHeight, each.letter.height + 2 * Margin);
    }
    sheets::Picture page(width, y + rowHeight);
    std::fill(page.pixels.begin(), page.pixels.end(), colour);
    for (const Character& each : characters) {
        for (size_t i = 0; i < each.letter.coverage.size(); ++i) {
            const int column = int(i) % each.letter.width, row = int(i) / each.letter.width;
            page.at(each.x + column, each.y + row) |= uint32_t(each.letter.coverage[i]) << 24;
        }
    }
    return page;
}

/// "#rrggbb" as a clear pixel of that colour.
uint32_t toPixel(const std::string& colour) {
    const unsigned long value = std::strtoul(colour.c_str() + 1, nullptr, 16);
    return uint32_t((value >> 16 & 0xFF) | (value & 0xFF00) | (value & 0xFF) << 16);
}

/// Empty, or what went wrong.
std::string make(const Wish& wish, const std::string& folder, const std::string& content) {
    if (wish.font.empty() || wish.size < 1 || wish.colour.size() != 7) {
        return "a line has name, size, colour, outline, characters and font";
    }
    std::vector<const fonts::Face*> faces;
    std::istringstream names(wish.font);
    for (std::string name; std::getline(names >> std::ws, name, ',');) {
        const fonts::Face* face = fonts::Face::findByName(name);
        if (!face || !fonts::Face::isThere(name.substr(0, name.find(':')))) return "there is no font \"" + name + "\"";
        FT_Set_Pixel_Sizes(face->get(), 0, FT_UInt(wish.size));
        faces.push_back(face);
    }
    const FT_Size_Metrics& metrics = faces.front()->get()->size->metrics;
    const int base = int(std::ceil(double(metrics.ascender) / 64));

    std::vector<Character> characters = draw(wish, content, faces);
    const sheets::Picture page = paint(characters, toPixel(wish.colour));

    std::ostringstream lines;
    lines << "info face=\"" << wish.font << "\" size=" << wish.size << " spacing=1,1\n"
          << "common lineHeight=" << base + int(std::ceil(double(-metrics.descender) / 64)) << " base=" << base
          << " scaleW=" << page.width << " scaleH=" << page.height << " pages=1 packed=0\n"
          << "page id=0 file=\"" << wish.name.substr(wish.name.rfind('/') + 1) << ".png\"\n"
          << "chars count=" << characters.size() << "\n";
    for (const Character& each : characters) {
        std::string text;
        base::appendUtf8(text, each.point);
        lines << "char id=" << uint32_t(each.point) << " x=" << each.x - Margin << " y=" << each.y - Margin
              << " width=" << each.letter.width + 2 * Margin << " height=" << each.letter.height + 2 * Margin
              << " xoffset=" << each.letter.left - Margin << " yoffset=" << base - each.letter.top - Margin
              << " xadvance=" << each.advance << " page=0 chnl=0 letter=\"" << text << "\"\n";
    }
    const bool written = sheets::writePng(folder + wish.name + ".png", page) &&
                         base::replaceFile(folder + wish.name + ".fnt", lines.str());
    return written ? "" : "can't write the font";
}

}  // namespace

int main(int count, char** arguments) {
    if (count != 3) {
        std::fprintf(stderr, "make_fonts FOLDER/ LIST\n");
        return 2;
    }
    const std::string name = arguments[2], content = name.substr(0, name.find('/') + 1);  // "Content/"
    std::istringstream list(base::readFile(arguments[2]).value_or(""));
    std::string line;
    for (int number = 1; std::getline(list, line); ++number) {
        if (line.empty() || line[0] == '#') continue;
        Wish wish;
        std::istringstream words(line);
        words >> wish.name >> wish.size >> wish.colour >> wish.outline >> wish.characters >> std::ws;
        std::getline(words, wish.font);
        const std::string fault = make(wish, arguments[1], content);
        if (fault.empty()) continue;
        std::fprintf(stderr, "%s:%d: error: %s\n", arguments[2], number, fault.c_str());
        return 1;
    }
    return 0;
}
