#pragma once

#include <string>
#include <vector>

/// Finds the pictures to pack.
namespace pkr {

/// What follows the last "/".
std::string lastPathComponent(const std::string& path);

/// The names of a folder's files, without the folders in it.
std::vector<std::string> getFilePathVector(const std::string& folder);

/// The paths of its WebP, PNG and JPEG pictures.
std::vector<std::string> getImagesFromDir(const std::string& folder);

}  // namespace pkr
