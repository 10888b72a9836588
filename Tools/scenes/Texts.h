#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "scenes/notation/Lines.h"

/// Texts in several languages, as people write them: a key, and below it a line for each language.
///
///     leave.title
///       en  Leave the level?
///       fr  Quitter le niveau ?
namespace scenes {

struct TextEntry {
    std::string key;
    std::vector<std::pair<std::string, std::string>> texts;  ///< Language and text.
};

/// In the file's order. "\n" in a text is a new line.
std::vector<TextEntry> readTexts(std::string_view source);

/// The language file that the game reads.
std::string toPropertyList(const std::vector<TextEntry>& entries);

}  // namespace scenes
