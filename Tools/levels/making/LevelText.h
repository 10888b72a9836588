#pragma once

#include <optional>
#include <string>
#include <vector>

namespace levels {

/// A level as people write it: a name, then the picture, the gems that lie on it at the start, and where the level has
/// them its blocks and its time areas, side by side with the top row first.
///
///     sunset
///     OOO   POO
///     PPP   OPP
///     BBB   BBB
///
/// "." is no cell. Blocks and areas are digits. Each time area has a line of its own below the name:
/// `area 1 90 lamp` gives number, seconds and name.
struct LevelText {
    struct Area {
        int id = 0;
        int seconds = 0;
        std::string name;
    };

    std::string name;
    std::vector<Area> areas;
    // Rows from the bottom up, as the game counts them. Blocks and area cells may be empty.
    std::vector<std::string> picture;
    std::vector<std::string> gems;
    std::vector<std::string> blocks;
    std::vector<std::string> areaCells;

    int rows() const { return int(picture.size()); }
    int columns() const { return picture.empty() ? 0 : int(picture[0].size()); }
};

/// Nothing when the text is no level; `problem` then says why.
std::optional<LevelText> readLevelText(const std::string& text, std::string& problem);

std::string writeLevelText(const LevelText& level);

/// The colours of gems and cells by their letters: ruby, jade, sapphire, citrine, rose, amber, smoky brown, aqua. The
/// game knows them as 1 to 8.
constexpr std::string_view colorLetters = "?RGBYPONA";

/// -1 for "."; 0 for an unknown letter.
int colorOf(char letter);

}  // namespace levels
