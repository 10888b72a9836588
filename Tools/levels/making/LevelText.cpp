#include "levels/making/LevelText.h"

#include <algorithm>
#include <sstream>

namespace levels {

namespace {

std::vector<std::string> words(const std::string& line) {
    std::istringstream stream(line);
    std::vector<std::string> found;
    for (std::string word; stream >> word;) found.push_back(word);
    return found;
}

bool isGrid(const std::vector<std::string>& grid, const LevelText& level, std::string_view letters) {
    return std::all_of(grid.begin(), grid.end(), [&](const std::string& row) {
        return int(row.size()) == level.columns() && row.find_first_not_of(letters) == std::string::npos;
    });
}

std::string findProblem(const LevelText& level) {
    if (level.picture.empty()) return "there is no picture";
    const std::string letters = "." + std::string(colorLetters.substr(1));
    if (!isGrid(level.picture, level, letters)) return "the picture's rows differ in length or hold a strange letter";
    if (!isGrid(level.gems, level, letters)) return "the gems' rows differ in length or hold a strange letter";
    if (!isGrid(level.blocks, level, ".0123456789")) return "the blocks don't fit the picture";
    if (!isGrid(level.areaCells, level, ".0123456789")) return "the time areas don't fit the picture";
    return {};
}

}  // namespace

int colorOf(char letter) {
    if (letter == '.') return -1;
    const size_t place = colorLetters.find(letter);
    return place == std::string_view::npos ? 0 : int(place);
}

std::optional<LevelText> readLevelText(const std::string& text, std::string& problem) {
    LevelText level;
    std::istringstream stream(text);
    std::getline(stream, level.name);
    size_t grids = 0;
    for (std::string line; std::getline(stream, line);) {
        const auto parts = words(line);
        if (parts.empty()) continue;
        if (parts[0] == "area" && parts.size() == 4) {
            level.areas.push_back({std::atoi(parts[1].c_str()), std::atoi(parts[2].c_str()), parts[3]});
            continue;
        }
        if (grids == 0) grids = parts.size();
        const size_t most = level.areas.empty() ? 3 : 4;
        if (parts.size() != grids || grids < 2 || grids > most) {
            problem = "a row has too few or too many parts: " + line;
            return std::nullopt;
        }
        level.picture.push_back(parts[0]);
        level.gems.push_back(parts[1]);
        if (!level.areas.empty()) level.areaCells.push_back(parts.back());
        if (grids == most) level.blocks.push_back(parts[2]);
    }
    for (auto* grid : {&level.picture, &level.gems, &level.blocks, &level.areaCells})
        std::reverse(grid->begin(), grid->end());
    problem = findProblem(level);
    return problem.empty() ? std::optional(level) : std::nullopt;
}

std::string writeLevelText(const LevelText& level) {
    std::string text = level.name + "\n";
    for (const auto& area : level.areas)
        text += "area " + std::to_string(area.id) + " " + std::to_string(area.seconds) + " " + area.name + "\n";
    for (size_t row = level.picture.size(); row-- > 0;) {
        text += level.picture[row] + "   " + level.gems[row];
        if (!level.blocks.empty()) text += "   " + level.blocks[row];
        if (!level.areaCells.empty()) text += "   " + level.areaCells[row];
        text += "\n";
    }
    return text;
}

}  // namespace levels
