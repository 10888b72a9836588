#pragma once

#include <string>

#include "engine/values/Value.h"
#include "text/batching/areas/NameSets.h"

namespace mtp {

/// Empty when there is no such sheet.
Names getSpriteFramesNamesFromPlistFile(const std::string& plist);

/// The picture beside a sheet of the same name, WebP first, or the one that the sheet names. "" without any.
std::string getExistTextureFullPathOfPlistName(const std::string& plist);

/// The picture that a sheet is shown with: the one that it names, or the one beside it. "" without any.
std::string findPictureOfSheet(const engine::Value& sheet, const std::string& plist);

}  // namespace mtp
