/*
 * Builds a reduced bitmap font from an existing one. The source is read into a plan on the calling
 * thread; laying out, drawing and writing then run as a background job on copies of that plan and
 * of the names. When it is done, a second closure clears the caches and reports the result.
 */
#include "text/batching/VornFontTool.h"

#include <memory>
#include <optional>

#include "base/Utf8.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
#include "text/batching/FontPage.h"
#include "text/batching/MergeFolder.h"

namespace mtp {
namespace {

/// Nothing when the font lacks all letters, or they are no text.
std::optional<FontPlan> planFont(const std::string& sourceFnt, const std::string& letters) {
    const engine::RefPtr<engine::BitmapFont> source = engine::BitmapFont::get(sourceFnt);
    const auto points = base::toCodePoints(letters);
    if (!source || !points) return {};

    FontPlan plan{source->getFace(), source->getSize(), source->getLineHeight(), source->getBase()};
    plan.spacingX = int(source->getSpacing().x);
    plan.spacingY = int(source->getSpacing().y);
    for (const char32_t point : *points) {
        const engine::Glyph& glyph = source->getGlyph(point);
        const engine::Texture* page = glyph.valid ? source->getPage(glyph.page) : nullptr;
        // A letter without a valid glyph or a page is skipped; the others still make a font.
        if (!page) continue;
        plan.letters[point] = glyph;
        plan.pages[glyph.page] = page->getPath();
    }
    if (plan.letters.empty()) return {};
    return plan;
}

bool writeFont(const FontPlan& plan, const std::string& folder, const std::string& name, const std::string& pageName) {
    const CharMapResult layout = generateCharacterMapMinimum(plan);
    std::map<uint32_t, engine::Glyph> letters;
    // Comes before the font's text, which needs the `letters` filled in here. That text is written
    // only once the page is saved.
    const engine::Image page = drawPage(plan, layout, letters);
    return page && page.savePng(folder + pageName) &&
           engine::Files::get().write(folder + name, generateFNTContent(plan, layout, pageName, letters));
}

}  // namespace

VornFontTool& VornFontTool::getInstance() {
    static VornFontTool tool;
    return tool;
}

bool VornFontTool::createUserLetterWithNewAtlasName(const std::string& sourceFnt, const std::string& newFntName,
                                                    const std::string& letters, std::function<void(bool)> done) {
    const auto plan = planFont(sourceFnt, letters);
    if (!plan) {
        done(false);
        return false;
    }
    const std::string folder = useMergeFolder(), pageName = newFntName.substr(0, newFntName.rfind('.')) + ".png";
    // Both closures hold copies of this pointer, so the second reads what the first has written.
    const auto written = std::make_shared<bool>(false);
    engine::Director::get().getScheduler().runAsync(
        "texture batching", [=] { *written = writeFont(*plan, folder, newFntName, pageName); },
        [=, done = std::move(done)] {
            // An older font or texture of the same name may still be cached and would hide the new
            // files.
            engine::BitmapFont::forget(newFntName);
            engine::TextureCache::get().removeTextureForKey(folder + pageName);
            done(*written);
        });
    return true;
}

}  // namespace mtp
