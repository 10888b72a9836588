#include "deruvo/controllers/EngineOutside.h"

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/files/Settings.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

namespace Vellora {

namespace {

/// The sheet's picture: the one that it names, else the one of its own name.
std::string pictureOf(const std::string& sheet) {
    const engine::Value content = engine::readPropertyList(sheet);
    const std::string named = content["metadata"]["textureFileName"].asString();
    if (!named.empty()) return engine::Files::get().getFullPathBeside(named, sheet);
    return sheet.substr(0, sheet.rfind('.')) + ".png";
}

}  // namespace

std::optional<std::string> EngineOutside::readFile(const std::string& name) const {
    return engine::Files::get().readBytes(name);
}

std::vector<std::string> EngineOutside::getSearchPaths() const {
    return engine::Files::get().getSearchPaths();
}

void EngineOutside::addSearchPath(const std::string& folder) {
    engine::Files::get().addSearchPath(folder, true);
}

std::string EngineOutside::getWritablePath() const {
    return engine::Files::get().getWritablePath();
}

std::string EngineOutside::getSetting(const std::string& key) const {
    return engine::Settings::get().getText(key);
}

void EngineOutside::setSetting(const std::string& key, const std::string& text) {
    engine::Settings::get().set(key, text);
}

void EngineOutside::loadSheet(const std::string& name) {
    engine::SpriteFrameCache::get().addSheet(name);
}

void EngineOutside::loadSheetLater(const std::string& name, std::function<void()> done) {
    engine::TextureCache::get().addImageAsync(pictureOf(name),
                                              [name, done = std::move(done)](engine::Texture* texture) {
                                                  if (texture) engine::SpriteFrameCache::get().addSheet(name, texture);
                                                  if (done) done();
                                              });
}

void EngineOutside::playSound(const std::string& name) {
    if (_playSound) _playSound(name);
}

}  // namespace Vellora
