#pragma once

#include <string>

#include "drovik/reader/VORNReader.h"

/// Scenes for tests:
///
///     tests::writeScene(dataFolder(), "row", "CCNode\n  icon: CCSprite\n");
///     Node* row = load("row");
namespace tests {

/// Lets the game find what was built of Content/, as its start does. The other functions do so too.
void useContent();

/// Makes a scene file of a text, "NAME.drovik", and lets the game find it. Pictures and scenes that it names are not
/// checked.
void writeScene(const std::string& folder, const std::string& name, const std::string& text);

/// Puts any bytes in the place of a scene file, the file's extension included in its name.
void writeSceneFile(const std::string& folder, const std::string& file, const std::string& bytes);

/// The scene of a text, without a file.
DrovikInfo::VornFile parseScene(const std::string& text);

/// Opens a scene file with the usual loaders.
engine::Node* openScene(const std::string& name, engine::Ref* owner = nullptr);

}  // namespace tests
