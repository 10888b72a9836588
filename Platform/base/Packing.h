#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Bytes as text and in compressed form.
namespace base {

/// Base 64 with the usual alphabet and padding, without line breaks.
std::string toBase64(std::string_view bytes);

/// Nothing when the text is no base 64.
std::optional<std::string> fromBase64(std::string_view text);

/// Unpacks gzip or zlib data. Nothing when it is damaged or would grow beyond `limit` bytes.
std::optional<std::string> inflate(std::string_view packed, size_t limit = 256u << 20);

}  // namespace base
