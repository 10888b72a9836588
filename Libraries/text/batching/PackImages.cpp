/*
 * Packs pictures into sheets and writes each page as a picture with a property list. packImages()
 * lets pack() read the sprites, lay them out, draw the pages and store them on a worker, then
 * reports. All of it passes through one shared CallBackParam, whose lists have one entry per page
 * in the same order. cacheParamsImages() can afterwards put the drawn pages into the engine's
 * caches without reading the files again.
 */
#include "text/batching/PackImages.h"

#include <algorithm>
#include <memory>

#include <webp/encode.h>

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "text/batching/PackedSprite.h"
#include "text/batching/PictureFiles.h"
#include "text/batching/Pixels.h"
#include "text/packing/SheetFile.h"

namespace pkr {
namespace {

using engine::Image;

/// What the packer turned goes clockwise; if it was stored so, it becomes upright again.
Image toPlaced(const Sprite& sprite, bool rotated) {
    if (!rotated) return sprite.pixels;
    return sprite.sourceRotated ? rotate270(sprite.pixels) : rotate90(sprite.pixels);
}

// Draws at full size and scales the finished page once. The pixels of a sprite carry a border of
// one pixel on each side, while a place names the spot of the picture itself: one placed at (5, 9)
// is copied from (4, 8) on. Places must therefore start at 1 or later.
Image create_png_data(const std::vector<Sprite>& sprites, const Result& page, float scale) {
    Image image(page.width, page.height);
    for (const Result::Place& place : page.places) {
        const Image pixels = toPlaced(sprites[size_t(place.index)], place.rotated);
        for (int y = 0; y < pixels.getHeight(); ++y)
            std::copy_n(pixels.getPixel(0, y), size_t(pixels.getWidth()) * 4,
                        image.getPixel(place.x - 1, place.y - 1 + y));
    }
    return scale == 1 ? image : scaleImgByData(image, scale);
}

std::string create_plist_data(const std::vector<Sprite>& sprites, const Result& page, const std::string& imageName,
                              float scale) {
    // Cuts off fractions: a length of 25 at scale 0.5 becomes 12. The page sizes in pack() are
    // computed in the same way and have to stay in step.
    const auto scaled = [scale](int length) { return int(float(length) * scale); };
    std::vector<Frame> frames;
    for (const Result::Place& place : page.places) {
        const Sprite& sprite = sprites[size_t(place.index)];
        int width = sprite.getWidth(), height = sprite.getHeight();
        // A frame is listed with its upright size, even if it lies turned on the page. A picture
        // of 30 x 10 that was stored turned has pixels of 10 x 30, so the sides are swapped back.
        // It counts as turned when just one of source and packer has turned it; two turns cancel
        // out.
        if (sprite.sourceRotated) std::swap(width, height);
        frames.push_back({sprite.name, scaled(place.x), scaled(place.y), scaled(width), scaled(height),
                          place.rotated != sprite.sourceRotated, double(scaled(sprite.offsetX)),
                          double(scaled(sprite.offsetY)), scaled(sprite.sourceWidth), scaled(sprite.sourceHeight),
                          sprite.scale});
    }
    return toPropertyList(frames, scaled(page.width), scaled(page.height), imageName);
}

// ---- Files

std::string toWebp(Image image) {
    // WebP expects colours that aren't multiplied by alpha. The image is taken by value, so the
    // page kept for the texture cache stays as it is.
    image.unpremultiply();
    uint8_t* encoded = nullptr;
    const size_t size =
        WebPEncodeRGBA(image.getData(), image.getWidth(), image.getHeight(), image.getWidth() * 4, 100, &encoded);
    // A failed encoding has size 0 and gives an empty text, which saveParamsFiles() takes as a
    // failure.
    const std::string bytes(reinterpret_cast<const char*>(encoded), size);
    WebPFree(encoded);
    return bytes;
}

/// Encoding takes long, so all pages are ready before the first file changes.
bool saveParamsFiles(const CallBackParam& pages, const std::vector<std::string>& plists, bool useWebp) {
    std::vector<std::string> pictures;
    for (const Image& image : pages.pixels) {
        pictures.push_back(useWebp ? toWebp(image) : image.toPng());
        if (pictures.back().empty()) return false;
    }
    const engine::Files& files = engine::Files::get();
    for (size_t i = 0; i < pictures.size(); ++i)
        if (!files.write(pages.imagePaths[i], pictures[i]) || !files.write(pages.plistPaths[i], plists[i]))
            return false;
    return true;
}

/// The work of a pack, on the worker.
void pack(const PackCfg& config, CallBackParam& pages) {
    const std::vector<Sprite> sprites = readSprites(config);
    std::vector<rbp::RectSize> sizes;
    // The sizes keep the order of the sprites, because the index of a place points back into that
    // list.
    for (const Sprite& sprite : sprites) sizes.push_back({sprite.getWidth(), sprite.getHeight()});
    const std::vector<Result> results = Packer(config, sizes).compute_results();

    const std::string folder = config.outputDir.empty() ? engine::Files::get().getInsyncPath() : config.outputDir;
    std::vector<std::string> plists;
    for (size_t i = 0; i < results.size(); ++i) {
        const Result& page = results[i];
        pages.sizes.emplace_back(float(int(float(page.width) * config.scale)),
                                 float(int(float(page.height) * config.scale)));
        if (config.computeOnly) continue;
        // A single page is called "name.png", two are "name-0.png" and "name-1.png". No separator
        // is added, so the folder must end in one.
        const std::string base =
            folder + config.outputName + (results.size() > 1 ? "-" + std::to_string(i) : std::string());
        pages.plistPaths.push_back(base + ".plist");
        pages.imagePaths.push_back(base + (config.useWebp ? ".webp" : ".png"));
        plists.push_back(create_plist_data(sprites, page, lastPathComponent(pages.imagePaths[i]), config.scale));
        // Parsed from the very text that is written, so the cache and a later start see the same
        // frames.
        pages.dicts.push_back(engine::parsePropertyList(plists[i], pages.plistPaths[i]));
        pages.pixels.push_back(create_png_data(sprites, page, config.scale));
    }
    if (results.empty()) return;
    if (config.computeOnly)
        pages.status = CallBackParam::LaidOut;
    else if (saveParamsFiles(pages, plists, config.useWebp))
        pages.status = CallBackParam::Built;
}

}  // namespace

void packImages(PackCfg config, std::function<void(const CallBackParam&)> report) {
    const auto pages = std::make_shared<CallBackParam>();
    engine::Director::get().getScheduler().runAsync(
        "texture batching", [config = std::move(config), pages] { pack(config, *pages); },
        [pages, report = std::move(report)] {
            // A pack that succeeds is reported twice, first as LaidOut or Built, then as Written;
            // a failed one is reported once.
            report(*pages);
            if (pages->status == CallBackParam::Failed) return;
            pages->status = CallBackParam::Written;
            report(*pages);
        });
}

void cacheParamsImages(const CallBackParam& pages) {
    engine::TextureCache& textures = engine::TextureCache::get();
    // After a pack that only computed the layout there are no pixels, and nothing happens. The old
    // texture under a path goes first, so that the path stands for the new pixels. Sheets are
    // registered under their bare names.
    for (size_t i = 0; i < pages.pixels.size(); ++i) {
        textures.removeTextureForKey(pages.imagePaths[i]);
        engine::Texture* texture = textures.addImage(pages.pixels[i], pages.imagePaths[i]);
        if (!texture) return;
        engine::SpriteFrameCache::get().addSheet(pages.dicts[i], texture, lastPathComponent(pages.plistPaths[i]));
    }
}

}  // namespace pkr
