/*
 * Takes sprite frames out of their cache at once, but textures only about 0.1 seconds later,
 * through jobs that the scheduler keeps under one name per texture key, or one shared name for the
 * sweep of all unused ones.
 */
#include "text/batching/UnusedPictures.h"

#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

namespace pkr {
namespace {

/// Asked for twice under one name, it happens once.
void soon(const std::string& name, std::function<void()> work) {
    engine::Scheduler& scheduler = engine::Director::get().getScheduler();
    scheduler.scheduleOnce([work = std::move(work)](float) { work(); }, &scheduler, "removeUnusedTexturesDely" + name,
                           0.1f);
}

}  // namespace

void clearSpriteFramesFromDics(const std::vector<engine::Value>& sheets) {
    for (const engine::Value& sheet : sheets)
        for (const auto& [name, frame] : sheet["frames"].asMap()) engine::SpriteFrameCache::get().removeFrame(name);
}

void removeUnusedTexturesDely() {
    soon("", [] { engine::TextureCache::get().removeUnusedTextures(); });
}

void removeUnusedTexturesDely(const mtp::Names& textures) {
    for (const std::string& key : textures) {
        soon(key, [key] {
            engine::TextureCache& cache = engine::TextureCache::get();
            const engine::Texture* texture = cache.getTextureForKey(key);
            // Counted when the job runs, not when it was asked for: at 1 the cache is the only
            // holder, while a texture taken up again in between stays.
            if (texture && texture->getReferenceCount() == 1) cache.removeTexture(texture);
        });
    }
}

}  // namespace pkr
