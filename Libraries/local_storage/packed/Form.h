#pragma once

#include <string>
#include <string_view>

/// The form in which a build may ship its resources: every file under another name, and one enciphered index.
///
///     { "path":   { "bin/a.png": { "fileName": "bin/Data/1f", "type": "file", "ext": "png" }, … },
///       "decode": { "bin/Data/1f": 1, … },
///       "bnk":    [ "bin/res_sound/Init.bnk", … ] }
///
/// "path" leads from a resource to its file, "decode" names the enciphered files, both below "assets/". Sound banks
/// have the type "music": they are deciphered to disk once, since the sound engine reads them itself.
namespace packed {

inline constexpr std::string_view IndexName = "bin/Data/mainData";
inline constexpr std::string_view Music = "music";

/// Enciphers or deciphers, which is the same. Nothing happens without a key.
void cipher(std::string& bytes, std::string_view key);

}  // namespace packed
