/*
 * Packs pictures into sheets on a worker and reports the outcome on the main thread. pack reads
 * the sprites and lays them out, then makes a picture, a property list and its parsed form for
 * each page and saves them. One shared CallBackParam carries the results from the worker to the
 * callbacks, which report its status. cacheParamsImages can put built pages to use from memory,
 * without reading the files back.
 */
#include "text/batching/sheets/PackImages.h"

#include <memory>

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "text/batching/sheets/PackedPages.h"
#include "text/batching/sheets/PictureFiles.h"

namespace pkr {
namespace {

/// The work of a pack, on the worker.
void pack(const PackCfg& config, CallBackParam& pages) {
    const std::vector<Sprite> sprites = readSprites(config);
    std::vector<rbp::RectSize> sizes;
    // Must keep the order of the sprites, as each place on a page names its sprite by index.
    for (const Sprite& sprite : sprites) sizes.push_back({sprite.getWidth(), sprite.getHeight()});
    const std::vector<Result> results = Packer(config, sizes).compute_results();

    const std::string folder = config.outputDir.empty() ? engine::Files::get().getInsyncPath() : config.outputDir;
    std::vector<std::string> plists;
    for (size_t i = 0; i < results.size(); ++i) {
        const Result& page = results[i];
        // Cut to whole pixels just as in the property list: 255 at scale 0.5 gives 127.
        pages.sizes.emplace_back(float(int(float(page.width) * config.scale)),
                                 float(int(float(page.height) * config.scale)));
        // A mere layout fills only the sizes, so the lists of paths, pixels and dicts stay empty.
        if (config.computeOnly) continue;
        const std::string base =
            folder + config.outputName + (results.size() > 1 ? "-" + std::to_string(i) : std::string());
        pages.plistPaths.push_back(base + ".plist");
        pages.imagePaths.push_back(base + (config.useWebp ? ".webp" : ".png"));
        plists.push_back(create_plist_data(sprites, page, lastPathComponent(pages.imagePaths[i]), config.scale, true));
        pages.dicts.push_back(engine::parsePropertyList(plists[i], pages.plistPaths[i]));
        pages.pixels.push_back(create_png_data(sprites, page, config.scale));
    }
    // The status starts as `Failed` and changes only on success, so leaving early is enough to
    // report a failure.
    if (results.empty()) return;
    if (config.computeOnly)
        pages.status = CallBackParam::LaidOut;
    else if (saveParamsFiles(pages, plists, config.useWebp))
        pages.status = CallBackParam::Built;
}

}  // namespace

void packImages(PackCfg config, Report report) {
    const auto pages = std::make_shared<CallBackParam>();
    engine::Director::get().getScheduler().runAsync(
        "texture batching", [config = std::move(config), pages] { pack(config, *pages); },
        [pages, report = std::move(report)] { packCallBackImp(*pages, report); });
}

void packCallBackImp(CallBackParam& pages, const Report& report) {
    report(pages);
    if (pages.status != CallBackParam::Failed) saveFileCallBackImp(pages, report);
}

void saveFileCallBackImp(CallBackParam& pages, const Report& report) {
    pages.status = CallBackParam::Written;
    report(pages);
}

void cacheParamsImages(const CallBackParam& pages) {
    engine::TextureCache& textures = engine::TextureCache::get();
    for (size_t i = 0; i < pages.pixels.size(); ++i) {
        // Removed first, so that a picture from an earlier pack does not stay under this path.
        textures.removeTextureForKey(pages.imagePaths[i]);
        engine::Texture* texture = textures.addImage(pages.pixels[i], pages.imagePaths[i]);
        // Pages cached before this one stay cached.
        if (!texture) return;
        engine::SpriteFrameCache::get().addSheet(pages.dicts[i], texture, lastPathComponent(pages.plistPaths[i]));
    }
}

}  // namespace pkr
