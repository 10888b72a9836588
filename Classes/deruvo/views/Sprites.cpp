/*
 * Looks a name up among the loaded frames before the files, so a frame wins when both exist. An
 * empty name reaches neither lookup.
 */
#include "deruvo/views/Sprites.h"

#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"

namespace Vellora {

engine::Sprite* createSpriteByName(const std::string& name) {
    if (name.empty()) return nullptr;
    if (engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name))
        return engine::Sprite::createWithSpriteFrame(frame);
    return engine::Files::get().isFile(name) ? engine::Sprite::create(name) : nullptr;
}

}  // namespace Vellora
