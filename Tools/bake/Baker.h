#pragma once

#include <string>

namespace baking {

struct Request {
    std::string skeleton, sheet;  ///< As the engine's files find them.
    std::string out;              ///< A full path that ends in ".vb".
    std::string skin;             ///< Empty takes the first.
};

/// Plays each animation on a fresh skeleton, records it and writes the bake file. Needs no window.
/// False when that failed; the log then names the file and the reason.
bool bake(const Request& request);

}  // namespace baking
