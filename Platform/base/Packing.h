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

/// What stands around deflated data.
enum class Wrapper { Zlib, Gzip };

/// Levels run from 0 to 9; 6 is the usual one. Nothing when there is no memory for it.
std::optional<std::string> deflate(std::string_view bytes, Wrapper wrapper, int level = 6);

/// Unpacks gzip or zlib data, or `only` one of them; bytes after its end are ignored. Nothing when it is damaged, cut
/// off, or would grow beyond `limit` bytes.
std::optional<std::string> inflate(std::string_view packed, size_t limit = 256u << 20,
                                   std::optional<Wrapper> only = std::nullopt);

}  // namespace base
