#pragma once

#include <functional>
#include <string>

namespace mtp {

/// Makes smaller bitmap fonts, with only the letters that are needed, so that they can be merged with pictures.
class VornFontTool {
public:
    static VornFontTool& getInstance();

    /// Writes the font and its page into the folder of merged sheets. `done` is told on the main thread whether both
    /// are there. False when that is clear at once, `done` having been told: the source can't be read, or it has none
    /// of the letters.
    bool createUserLetterWithNewAtlasName(const std::string& sourceFnt, const std::string& newFntName,
                                          const std::string& letters, std::function<void(bool)> done);
};

}  // namespace mtp
