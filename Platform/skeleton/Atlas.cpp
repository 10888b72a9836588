/*
 * Gives access to one sheet's pictures, which stay in the engine's frame cache. `read` has the
 * cache load the sheet and keeps only its name, by which all lookups are narrowed.
 */
#include "skeleton/Atlas.h"

#include "base/Log.h"
#include "engine/pictures/SpriteFrameCache.h"

namespace skeleton {

engine::RefPtr<Atlas> Atlas::read(std::string_view file) {
    if (!engine::SpriteFrameCache::get().addSheet(file)) {
        base::log::error("skeleton", "%s: can't be read", std::string(file).c_str());
        return nullptr;
    }
    const auto atlas = engine::make<Atlas>();
    // Holds one name; it is a set because the cache's lookup takes one.
    atlas->_sheet.emplace(file);
    return atlas;
}

engine::SpriteFrame* Atlas::findRegion(std::string_view name) const {
    const auto& cache = engine::SpriteFrameCache::get();
    if (auto* frame = cache.getFrame(name, _sheet)) return frame;
    return cache.getFrame(std::string(name) + ".png", _sheet);
}

std::vector<engine::SpriteFrame*> Atlas::getRegions() const {
    // An atlas that wasn't made by `read` has no sheet, and there would be no first name to use.
    return _sheet.empty() ? std::vector<engine::SpriteFrame*>()
                          : engine::SpriteFrameCache::get().getFramesOf(*_sheet.begin());
}

void Atlas::createSpriteFrame() const {
    for (const engine::SpriteFrame* region : getRegions()) {
        const std::string& name = region->getName();
        auto* frame = engine::SpriteFrame::create(region->getTexture(), region->getRect(), region->isRotated(),
                                                  region->getOffset(), region->getOriginalSize());
        // Both "hero" and "hero.png" end up as "hero.png". The list is a vector of its own, so
        // adding to the cache doesn't disturb the loop.
        engine::SpriteFrameCache::get().addFrame(frame, name.ends_with(".png") ? name : name + ".png");
    }
}

}  // namespace skeleton
