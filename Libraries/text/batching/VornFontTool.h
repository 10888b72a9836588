#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"
#include "engine/pictures/Image.h"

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

    /// A picture of a node and all below it, wherever it stands: as large as its content times the scale. Empty when
    /// that is less than a pixel.
    engine::Image captureNode(engine::Node& node, float scale);

    // ---- Self-tests. The fonts can then be looked at in the folder of merged sheets.

    /// Does nothing without the source.
    void test(const std::string& sourceFnt, const std::string& newFntName, const std::string& letters);
    /// Makes "font-tool-test1.fnt" to "font-tool-test3.fnt".
    void test();
};

}  // namespace mtp
