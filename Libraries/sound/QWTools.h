#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Paths and lists as the sound tables write them.
namespace qw::QWTools {

/// Up to the last ".", wherever that stands.
std::string removeExtension(std::string_view path);
/// Up to the last "/"; "" without one.
std::string removeLastPathComponent(std::string_view path);
/// Behind the last "/".
std::string getLastPathComponent(std::string_view path);

/// Cuts the text at its first "\r", then appends its pieces, without the empty ones.
void splitString(std::string& text, char separator, std::vector<std::string>& pieces);

}  // namespace qw::QWTools
