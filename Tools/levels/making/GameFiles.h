#pragma once

#include <map>
#include <memory>
#include <string>

#include "deruvo/data/Outside.h"

namespace levels {

/// The files that the game reads, by their names below the search path.
using GameFiles = std::map<std::string, std::string>;

/// All levels of a folder, ready for the game.
struct LevelSet {
    GameFiles files;
    std::map<int, std::string> names;  ///< By level id; those of daily challenges are negative.
    std::string problems;              ///< A line for each source that is of no use or out of order.
};

/// Reads a folder of level texts and the settings beside them. A text in the folder `patch` takes the place of the one
/// whose name begins with the same number, or follows the last, and a "tutorial.json" there that of the one beside the
/// texts.
LevelSet makeGameFiles(const std::string& folder, const std::string& patch = "");

/// Lets the puzzle read files that stand nowhere yet.
class FilesInMemory : public Vellora::Outside {
public:
    explicit FilesInMemory(GameFiles files) : _files(std::move(files)) {}
    std::optional<std::string> readFile(const std::string& name) const override;

private:
    GameFiles _files;
};

}  // namespace levels
