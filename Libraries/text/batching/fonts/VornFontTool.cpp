/*
 * Builds a smaller font from an existing one and writes it to disk. The source is first copied
 * into a plain plan on the calling thread and laid out; a worker then draws the page and writes
 * picture and text, and a last callback drops cached copies and tells the caller. Another way goes
 * through the renderer: renderNode arranges sprites, captureNode turns them into a picture, and
 * saveNode hands that to the same worker step. The tool itself holds no state.
 */
#include "text/batching/fonts/VornFontTool.h"

#include <memory>
#include <optional>

#include <glm/gtc/matrix_transform.hpp>

#include "base/Utf8.h"
#include "engine/drawing/RenderTexture.h"
#include "engine/files/Files.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/sprites/Sprite.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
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
    // The map keeps one entry for a repeated letter, so "Level" counts its e once. Letters without
    // a valid glyph or a page are skipped, and only a plan left with none of them fails.
    for (const char32_t point : *points) {
        const engine::Glyph& glyph = source->getGlyph(point);
        const engine::Texture* page = glyph.valid ? source->getPage(glyph.page) : nullptr;
        if (!page) continue;
        plan.letters[point] = glyph;
        plan.pages[glyph.page] = page->getPath();
    }
    if (plan.letters.empty()) return {};
    return plan;
}

/// Has a worker get the page, with the letters on it, and write both files.
void writeFont(const std::string& name, const FontPlan& plan, const CharMapResult& layout,
               std::function<engine::Image(Letters& letters)> getPage, std::function<void(bool)> done) {
    // What follows the last dot is replaced: "title.fnt" gets the page "title.png". A name without
    // a dot just gains ".png".
    const std::string folder = useMergeFolder(), pageName = name.substr(0, name.rfind('.')) + ".png";
    const auto written = std::make_shared<bool>(false);
    const auto write = [=] {
        Letters letters;
        // getPage has to run first, since it fills the letters that the text lists. A picture that
        // fails keeps the text from being written.
        const engine::Image page = getPage(letters);
        *written = page && page.savePng(folder + pageName) &&
                   engine::Files::get().write(folder + name,
                                              VornFontTool::generateFNTContent(plan, layout, pageName, letters));
    };
    engine::Director::get().getScheduler().runAsync("texture batching", write, [=, done = std::move(done)] {
        // An earlier font of this name may still be cached. Both copies go before `done` runs, so
        // that it can load the new files.
        engine::BitmapFont::forget(name);
        engine::TextureCache::get().removeTextureForKey(folder + pageName);
        done(*written);
    });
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
    const CharMapResult layout = generateCharacterMapMinimum(*plan);
    writeFont(
        newFntName, *plan, layout, [=](Letters& placed) { return drawPage(*plan, layout, placed); }, std::move(done));
    // Says only that the work is queued; whether the files were written comes through `done`.
    return true;
}

engine::Node* VornFontTool::renderNode(const CharMapResult& layout, const FontPlan& font, engine::Texture* page,
                                       Letters& newLetters) {
    engine::Node* root = engine::Node::create();
    root->setContentSize({float(layout.width), float(layout.height)});
    newLetters = placeLetters(font, layout, [&](const engine::Glyph& old, int x, int y) {
        const engine::Size whole = page ? page->getContentSize() : engine::Size();
        if (!page || old.rect.maxX() > whole.width || old.rect.maxY() > whole.height) return false;
        auto* sprite = engine::Sprite::createWithSpriteFrame(
            engine::SpriteFrame::create(page, old.rect, old.rotated, {}, old.rect.size));
        sprite->setAnchorPoint({0, 1});
        // The engine's y runs upwards while the layout counts from the top: on a page 68 high, a
        // letter at y 2 has its top edge at 66.
        sprite->setPosition(float(x), float(layout.height - y));
        root->addChild(sprite);
        return true;
    });
    return root;
}

bool VornFontTool::saveNode(engine::Node& node, const std::string& newFntName, const FontPlan& font,
                            const CharMapResult& layout, const Letters& newLetters, std::function<void(bool)> done) {
    // Taken at scale 1, so that the pixels match the letters' places, and before the worker
    // starts, which then needs just the finished picture.
    const engine::Image page = captureNode(node, 1);
    if (!page) {
        done(false);
        return false;
    }
    // Holds copies of both, as the worker may run after the caller's letters are gone.
    const auto getPage = [=](Letters& placed) {
        placed = newLetters;
        return page;
    };
    writeFont(newFntName, font, layout, getPage, std::move(done));
    return true;
}

engine::Image VornFontTool::captureNode(engine::Node& node, float scale) {
    engine::Director& director = engine::Director::get();
    director.setNextDeltaTimeZero();
    // Fractions of a pixel are cut off below: content of 101 by 40 at scale 0.5 makes a target of
    // 50 by 20.
    const engine::Size size = node.getContentSize() * scale;
    auto* target = engine::RenderTexture::create(int(size.width), int(size.height));
    if (!target) return {};
    target->begin(director.getRenderer(), {0, 0, 0, 0});
    node.visitAt(director.getRenderer(), glm::scale(engine::Mat4(1), {scale, scale, 1}));
    target->end(director.getRenderer());
    return target->readImage();
}

void VornFontTool::test(const std::string& sourceFnt, const std::string& newFntName, const std::string& letters) {
    if (engine::Files::get().isFile(sourceFnt))
        createUserLetterWithNewAtlasName(sourceFnt, newFntName, letters, [](bool) {});
}

void VornFontTool::test() {
    constexpr const char* Texts[] = {
        "Level 12: 太好了！",
        "的一是在不了有和人这中大为上个国我以要他时来用们生到作地于出就分对成会可主发年动同工也能下过子说产种面而方后多"
        "定行学法所民得经十三之进着等部度家电力里如水化高自二理起小物现实加量都两体制机当使点从业本去把性好应开它合还",
        "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz"};
    int run = 0;
    // The first text has 12 different characters, which make 4 rows, and the last has 62, which
    // make 8, provided the source has them all.
    for (const char* letters : Texts) test("title-zh.fnt", "font-tool-test" + std::to_string(++run) + ".fnt", letters);
}

}  // namespace mtp
