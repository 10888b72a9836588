#include "engine/pictures/SpriteFrameCache.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/pictures/Mipmaps.h"
#include "engine/pictures/TextureCache.h"
#include "engine/values/Parse.h"

namespace engine {

namespace {

/// The keys of a frame in a sheet, which depend on the sheet's format.
struct Keys {
    std::string_view rect, offset, size, rotated;
};
constexpr Keys Format3{"textureRect", "spriteOffset", "spriteSourceSize", "textureRotated"};
constexpr Keys OtherFormats{"frame", "offset", "sourceSize", "rotated"};

/// The picture that the sheet names, or the one beside it with the same name.
Texture* loadPicture(const Value& content, std::string_view plist) {
    TextureCache& textures = TextureCache::get();
    const std::string named = content["metadata"]["textureFileName"].asString();
    if (!named.empty()) {
        if (Texture* texture = textures.addImage(Files::get().getFullPathBeside(named, plist))) return texture;
    }
    const std::string_view base = plist.substr(0, plist.rfind('.'));
    for (const char* ending : {".webp", ".png", ".jpg"}) {
        if (Texture* texture = textures.addImage(std::string(base) + ending)) return texture;
    }
    return nullptr;
}

/// Null for a sheet that is missing or broken. That costs one line, however often the same bytes are asked for.
Value readSheet(std::string_view plist) {
    static auto& unreadable = *new std::map<std::string, size_t, std::less<>>;
    const auto hashOfFile = [&] { return std::hash<std::string>()(Files::get().readText(plist)); };
    if (const auto known = unreadable.find(plist); known != unreadable.end() && known->second == hashOfFile())
        return {};
    Value content = readPropertyList(plist);
    if (!content.isNull()) return content;
    unreadable[std::string(plist)] = hashOfFile();
    if (!plist.empty() && !Files::get().isFile(plist))
        base::log::warning("picture", "The sheet %s is missing.", std::string(plist).c_str());
    return content;
}

}  // namespace

SpriteFrameCache& SpriteFrameCache::get() {
    static auto* cache = new SpriteFrameCache;
    return *cache;
}

bool SpriteFrameCache::addSheet(std::string_view plist) {
    return addSheet(plist, static_cast<Texture*>(nullptr));
}

bool SpriteFrameCache::addSheet(std::string_view plist, std::string_view pictureFile) {
    if (isSheetLoaded(plist)) return true;
    Texture* texture = TextureCache::get().addImage(pictureFile);
    return texture && addSheet(plist, texture);
}

bool SpriteFrameCache::addSheet(std::string_view plist, Texture* texture) {
    if (isSheetLoaded(plist)) return true;
    const Value content = readSheet(plist);
    if (content.isNull()) return false;
    if (!texture) texture = loadPicture(content, plist);
    if (!texture) {
        base::log::warning("picture", "The sheet %s has no picture.", std::string(plist).c_str());
        return false;
    }
    return addSheet(content, texture, plist);
}

bool SpriteFrameCache::addSheet(const Value& content, Texture* texture, std::string_view sheetName) {
    if (!texture) return false;
    if (content["metadata"]["mipmaps"].asBool()) smoothenWhenSmaller(*texture);
    const Keys& keys = content["metadata"]["format"].asInt() == 3 ? Format3 : OtherFormats;
    for (const auto& [name, entry] : content["frames"].asMap()) {
        SpriteFrame* frame = SpriteFrame::create(
            texture, parseRect(entry[keys.rect].asString()), entry[keys.rotated].asBool(),
            Vec2(parsePoint(entry[keys.offset].asString())), parseSize(entry[keys.size].asString()));
        frame->setSheet(sheetName);
        addFrame(frame, name);
    }
    _sheets.emplace(sheetName);
    return true;
}

bool SpriteFrameCache::isSheetLoaded(std::string_view plist) const {
    return _sheets.contains(plist);
}

void SpriteFrameCache::addFrame(SpriteFrame* frame, std::string_view name) {
    if (!frame) return;
    frame->setName(name);
    const RefPtr<SpriteFrame> held = frame;
    auto& sameName = _frames[std::string(name)];
    std::erase_if(sameName, [frame](const auto& other) { return other->getSheet() == frame->getSheet(); });
    sameName.push_back(held);
}

SpriteFrame* SpriteFrameCache::getFrame(std::string_view name) const {
    const auto found = _frames.find(name);
    return found == _frames.end() ? nullptr : found->second.back().get();
}

SpriteFrame* SpriteFrameCache::getFrame(std::string_view name, const std::set<std::string>& sheets) const {
    if (sheets.empty()) return getFrame(name);
    const auto found = _frames.find(name);
    if (found == _frames.end()) return nullptr;
    const auto& sameName = found->second;
    const auto last = std::find_if(sameName.rbegin(), sameName.rend(),
                                   [&](const auto& frame) { return sheets.contains(frame->getSheet()); });
    return last == sameName.rend() ? nullptr : last->get();
}

std::vector<SpriteFrame*> SpriteFrameCache::getFramesOf(std::string_view plist) const {
    std::vector<SpriteFrame*> frames;
    for (const auto& [name, sameName] : _frames)
        for (const auto& frame : sameName)
            if (frame->getSheet() == plist) frames.push_back(frame.get());
    return frames;
}

template <class Condition>
void SpriteFrameCache::removeIf(Condition condition) {
    for (auto entry = _frames.begin(); entry != _frames.end();) {
        std::erase_if(entry->second, condition);
        entry = entry->second.empty() ? _frames.erase(entry) : std::next(entry);
    }
}

void SpriteFrameCache::removeFrame(std::string_view name) {
    const auto found = _frames.find(name);
    if (found == _frames.end()) return;
    for (const auto& frame : found->second) _sheets.erase(frame->getSheet());
    _frames.erase(found);
}

void SpriteFrameCache::removeSheet(std::string_view plist) {
    const std::string sheet(plist);  // the given text may belong to a frame that goes
    _sheets.erase(sheet);
    removeIf([&](const auto& frame) { return frame->getSheet() == sheet; });
}

void SpriteFrameCache::removeFramesOf(const Texture* texture) {
    removeIf([&](const auto& frame) {
        if (frame->getTexture() != texture) return false;
        _sheets.erase(frame->getSheet());
        return true;
    });
}

void SpriteFrameCache::removeAllFrames() {
    _frames.clear();
    _sheets.clear();
}

}  // namespace engine
