#pragma once

#include <optional>
#include <string>
#include <string_view>

/// MD5 digests as 32 hexadecimal digits in lower case. They tell a damaged file from a whole one, and no more.
namespace base {

std::string md5(std::string_view bytes);

/// Reads in blocks. Nothing when the file can't be read.
std::optional<std::string> md5OfFile(const std::string& path);

}  // namespace base
