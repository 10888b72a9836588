#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace ririr {

/// Replaces every occurrence and answers their number. What is put in is not searched again; an empty search text is
/// found nowhere.
unsigned replace_all(std::string& text, std::string_view search, std::string_view replacement);

/// The pieces that aren't empty.
std::vector<std::string> split_str(std::string_view text, char delimiter);

}  // namespace ririr
