#pragma once

#include <string>
#include <vector>

namespace Vellora {

/// The one way in which the puzzle reads configuration and level files.
class FileHelper {
public:
    /// The whole file, or an empty text when there is none.
    static std::string readFile(const std::string& path);

    /// Where `readFile` looks, in this order: the path, then the same without a leading "config/".
    static std::vector<std::string> buildCandidatePaths(const std::string& path);

    static bool startsWith(const std::string& text, const std::string& prefix);

    /// Puts a folder in front of the search paths, if it is there.
    static void addSearchPathIfExists(const std::string& folder);

    /// Always empty: packaged files are found through the search paths alone.
    static std::string getExecutableDir();
};

}  // namespace Vellora
