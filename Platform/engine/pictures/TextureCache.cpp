#include "engine/pictures/TextureCache.h"

#include <algorithm>
#include <memory>

#include "engine/files/Files.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"
#include "engine/values/Switches.h"

namespace engine {

TextureCache& TextureCache::get() {
    static auto* cache = new TextureCache;
    return *cache;
}

Texture* TextureCache::addImage(std::string_view file) {
    if (Texture* there = getTextureForKey(file)) return there;
    const std::string path = Files::get().getFullPath(file);
    return path.empty() ? nullptr : keep(Image::fromFile(path), path, true);
}

void TextureCache::addImageAsync(std::string_view file, std::function<void(Texture*)> done) {
    Scheduler& scheduler = Director::get().getScheduler();
    const std::string path = Files::get().getFullPath(file);
    if (path.empty() || getTextureForKey(path)) {
        scheduler.runOnMainThread([this, name = std::string(file), done = std::move(done)] {
            if (done) done(addImage(name));
        });
        return;
    }
    const bool second = switches.loadPicturesOnTwoThreads && ++_loads % 2;
    const auto image = std::make_shared<Image>();
    scheduler.runAsync(
        second ? "pictures 2" : "pictures", [image, path] { *image = Image::fromFile(path); },
        [this, image, path, done = std::move(done)] {
            Texture* texture = keep(*image, path, true);
            if (done) done(texture);
        });
}

Texture* TextureCache::addImage(const Image& image, std::string_view key) {
    if (Texture* there = getTextureForKey(key)) return there;
    return keep(image, std::string(key), false);
}

Texture* TextureCache::keep(const Image& image, const std::string& key, bool isFile) {
    if (const auto there = _textures.find(key); there != _textures.end()) return there->second.get();
    Texture* texture = Texture::create(image, isFile && Files::isPackaged(key) ? key : "");
    if (!texture) return nullptr;
    texture->setPath(key);
    _textures[key] = texture;
    return texture;
}

Texture* TextureCache::getTextureForKey(std::string_view key) const {
    auto found = _textures.find(key);
    if (found == _textures.end()) found = _textures.find(Files::get().getFullPath(key));
    return found == _textures.end() ? nullptr : found->second.get();
}

void TextureCache::removeTextureForKey(std::string_view key) {
    removeTexture(getTextureForKey(key));
}

void TextureCache::removeTexture(const Texture* texture) {
    std::erase_if(_textures, [texture](const auto& entry) { return entry.second == texture; });
}

void TextureCache::removeUnusedTextures() {
    std::erase_if(_textures, [](const auto& entry) { return entry.second->getReferenceCount() == 1; });
}

void TextureCache::removeAllTextures() {
    _textures.clear();
}

std::string TextureCache::getCachedTextureInfo() const {
    std::string info;
    for (const auto& [key, texture] : _textures) {
        info += '"' + key + "\" " + std::to_string(texture->getPixelsWide()) + " x " +
                std::to_string(texture->getPixelsHigh()) + ", held " + std::to_string(texture->getReferenceCount()) +
                " times\n";
    }
    return info;
}

}  // namespace engine
