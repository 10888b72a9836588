#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"
#include "engine/pictures/Image.h"
#include "text/batching/fonts/FontPage.h"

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

    // ---- The steps. Those that are static are for any thread.

    /// Rows of about the same length, as many as make the page square.
    static CharMapResult generateCharacterMapMinimum(const FontPlan& font);
    /// Rows of the same number of letters, as wide as the letters' steps.
    static CharMapResult generateCharacterMap(const FontPlan& font);
    /// The first of the shortest.
    static size_t getMinLineWidthIndex(const std::vector<float>& widths);
    /// The text of a ".fnt" file.
    static std::string generateFNTContent(const FontPlan& font, const CharMapResult& layout,
                                          const std::string& pageFile, const Letters& newLetters);

    /// The new page as sprites of the old one; `newLetters` gets those that lie on both.
    engine::Node* renderNode(const CharMapResult& layout, const FontPlan& font, engine::Texture* page,
                             Letters& newLetters);
    /// Writes a picture of such a node as the page of a font, and tells `done` as above. False when it gives no
    /// picture.
    bool saveNode(engine::Node& node, const std::string& newFntName, const FontPlan& font, const CharMapResult& layout,
                  const Letters& newLetters, std::function<void(bool)> done);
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
