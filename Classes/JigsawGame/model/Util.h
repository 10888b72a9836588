#pragma once

#include <string>

namespace ns_JigsawPlay {

/// The jigsaw's name in the log.
constexpr char LogTag[] = "jigsaw";

struct Util {
    /// The local day, as "2024/03/05".
    static std::string getCurrentDate();
    /// What follows the last slash or backslash.
    static std::string getFileName(const std::string& path);
};

}  // namespace ns_JigsawPlay
