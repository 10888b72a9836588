#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The form in which the maker's gateways take and give records. It is the servers' own reading of that form, so that a
/// slip in the game's doesn't cancel itself out.
namespace servers {

std::string scramble(std::string_view text);
/// Nothing when it is no such text.
std::optional<std::string> unscramble(std::string_view text);
/// What a query holds as "data", or "". Such a text may hold "=", which the reading of parameters takes for its own.
std::string unscrambleData(std::string_view query);

}  // namespace servers
