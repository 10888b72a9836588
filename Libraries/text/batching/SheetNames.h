#pragma once

#include <string>
#include <unordered_map>
#include <unordered_set>

#include "engine/values/Value.h"

namespace mtp {

using Names = std::unordered_set<std::string>;

/// Sheets with the names of their frames. Single pictures stand under "".
using FramesBySheet = std::unordered_map<std::string, Names>;

/// Empty when there is no such sheet.
Names getSpriteFramesNamesFromPlistFile(const std::string& plist);

/// The picture beside a sheet of the same name, WebP first, or the one that the sheet names. "" without any.
std::string getExistTextureFullPathOfPlistName(const std::string& plist);

/// The picture that a sheet is shown with: the one that it names, or the one beside it. "" without any.
std::string findPictureOfSheet(const engine::Value& sheet, const std::string& plist);

}  // namespace mtp
