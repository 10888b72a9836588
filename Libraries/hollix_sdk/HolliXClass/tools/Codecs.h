#pragma once

#include <string>
#include <string_view>

/// The two forms in which the SDK stores and sends texts. Both can stand in an address as they are. Whatever fails
/// answers "", and so does a text that would unpack to more than 32 MiB.
namespace hollix {

/// Deflated, in base 64 with "-" and "_" for "+" and "/".
std::string compress(std::string_view text);
std::string decompress(std::string_view code);

/// As `compress`, but gzip, with neighbours swapped and one of the fillers before every ten characters. It keeps
/// nothing secret. However long the text, it takes one draw of the program's chance.
std::string scramble(std::string_view text, std::string_view fillers);
std::string unscramble(std::string_view code);

}  // namespace hollix
