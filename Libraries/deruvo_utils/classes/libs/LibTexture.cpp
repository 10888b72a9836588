#include "deruvo_utils/classes/libs/LibTexture.h"

#include <algorithm>
#include <limits>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/text/BitmapFont.h"

LibTexture _LibTexture;

namespace {

using engine::BitmapFont, engine::Files, engine::SpriteFrame, engine::SpriteFrameCache, engine::Texture,
    engine::TextureCache;

constexpr std::string_view Suffixes[] = {".plist", ".png", ".webp", ".jpg"};
constexpr const char* Pictures[] = {".webp", ".png", ".jpg"};

/// Looking for files that may not be there is no mistake.
class QuietFiles {
public:
    QuietFiles() { Files::get().setMissingLogged(false); }
    ~QuietFiles() { Files::get().setMissingLogged(_before); }

private:
    const bool _before = Files::get().isMissingLogged();
};

bool exists(const std::string& file) {
    return Files::get().isFile(file);
}

/// Takes the endings out wherever they stand in the name.
std::string withoutSuffixes(std::string name) {
    for (size_t at = 0; at < name.size();) {
        const auto found = std::find_if(std::begin(Suffixes), std::end(Suffixes), [&](std::string_view suffix) {
            return name.compare(at, suffix.size(), suffix) == 0;
        });
        if (found == std::end(Suffixes))
            ++at;
        else
            name.erase(at, found->size());
    }
    return name;
}

std::string findPicture(const std::string& base) {
    for (const char* ending : Pictures)
        if (exists(base + ending)) return base + ending;
    return {};
}

/// Fonts and skeletons cut their pictures up themselves.
void addFrames(Texture* texture, const std::string& base, const std::string& picture, bool makeFrame) {
    if (!texture) return;
    const QuietFiles quiet;
    SpriteFrameCache& frames = SpriteFrameCache::get();
    if (exists(base + ".plist")) {
        frames.addSheet(base + ".plist", picture);
    } else if (makeFrame && !exists(base + ".fnt") && !exists(base + ".atlas")) {
        frames.addFrame(SpriteFrame::create(texture), picture);
    }
}

bool belongsToCacheAlone(const engine::Ref* object) {
    return object->getReferenceCount() == 1;
}

size_t lengthOfCharacter(unsigned char first) {
    return first >= 0xFC ? 6 : first >= 0xF8 ? 5 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : first >= 0xC0 ? 2 : 1;
}

}  // namespace

bool LibTexture::loadTexture(const std::string& name, bool makeFrame, std::function<void(Texture*)> callback) {
    const QuietFiles quiet;
    const std::string base = withoutSuffixes(name);
    if (base.empty()) return false;
    const std::string picture = findPicture(base);
    if (!callback) {
        addFrames(TextureCache::get().addImage(picture), base, picture, makeFrame);
        return true;
    }
    TextureCache::get().addImageAsync(picture, [=](Texture* texture) {
        addFrames(texture, base, picture, makeFrame);
        callback(texture);
    });
    return true;
}

void LibTexture::asyncLoadTextures(const std::string& key, const AsyncTask& task) {
    if (!_asyncTasks.emplace(key, task).second) return;
    const auto finish = [this, key] {
        const Callback done = std::move(_asyncTasks[key].onAllLoaded);
        if (done) done();
        _asyncTasks.erase(key);
    };
    if (task.fileList.empty()) return finish();
    const std::vector<std::string> files = task.fileList;
    for (const std::string& file : files) {
        loadTexture(file, true, [this, key, finish, count = int32_t(files.size())](Texture*) {
            const auto found = _asyncTasks.find(key);
            if (found != _asyncTasks.end() && ++found->second.loadedCount == count) finish();
        });
    }
}

void LibTexture::removeTexture(const std::string& name, bool removeFrames) {
    const QuietFiles quiet;
    std::string base = name;
    for (const std::string_view suffix : Suffixes) {
        if (!name.ends_with(suffix)) continue;
        base.resize(name.size() - suffix.size());
        break;
    }
    SpriteFrameCache::get().removeSheet(base + ".plist");
    for (const char* ending : {".jpg", ".png", ".webp"}) {
        const Texture* texture = TextureCache::get().getTextureForKey(base + ending);
        if (!texture) continue;
        if (removeFrames) SpriteFrameCache::get().removeFramesOf(texture);
        return removeUnused(base + ending);
    }
}

void LibTexture::removeUnused(const std::string& key, Callback callback) {
    removeUnused(std::vector{key}, std::move(callback));
}

void LibTexture::removeUnused(const std::vector<std::string>& keys, Callback callback) {
    for (const std::string& key : keys) _pendingTextures[key] = callback;
    update();
}

void LibTexture::removeFrame(const std::string& name, Callback callback) {
    _pendingFrames[name] = std::move(callback);
    update();
}

void LibTexture::releaseBMFontTexture(const std::string& name, bool) {
    if (_releasedFonts.count(removeSuffix(name))) return;
    _pendingFonts.insert(name);
    update();
}

void LibTexture::autoRemoveUnused() {
    std::string keys;
    for (const std::string& line : splitStr(TextureCache::get().getCachedTextureInfo(), '\n')) {
        const size_t end = line.find("\" ", 1);
        if (line.starts_with('"') && end != line.npos) keys += line.substr(1, end - 1) + '\n';
    }
    consoleLog(keys, '\n');
    removeUnused(splitStr(keys, '\n'));
}

void LibTexture::update(float) {
    const QuietFiles quiet;
    engine::Scheduler::get().scheduleUpdate([this](float seconds) { update(seconds); }, this,
                                            std::numeric_limits<int>::max());
    updateFonts();
    updateFrames();
    updateTextures();
}

void LibTexture::updateFonts() {
    TextureCache& textures = TextureCache::get();
    std::erase_if(_pendingFonts, [&](const std::string& name) {
        const std::string base = removeSuffix(name);
        if (!textures.getTextureForKey(base + ".png") && !textures.getTextureForKey(base + ".webp")) return true;
        const BitmapFont* font = BitmapFont::find(base + ".fnt");
        if (!font) return true;
        if (!belongsToCacheAlone(font) || !BitmapFont::forget(base + ".fnt")) return false;
        _pendingTextures[base + ".png"] = _pendingTextures[base + ".webp"] = [] {};
        _releasedFonts.insert(base);
        return true;
    });
}

void LibTexture::updateFrames() {
    SpriteFrameCache& frames = SpriteFrameCache::get();
    std::erase_if(_pendingFrames, [&](const auto& entry) {
        const SpriteFrame* frame = frames.getFrame(entry.first);
        if (frame && !belongsToCacheAlone(frame)) return false;
        if (frame) frames.removeFrame(entry.first);
        return true;
    });
}

void LibTexture::updateTextures() {
    TextureCache& textures = TextureCache::get();
    std::erase_if(_pendingTextures, [&](const auto& entry) {
        const Texture* texture = textures.getTextureForKey(entry.first);
        if (texture && !belongsToCacheAlone(texture)) return false;
        if (texture) textures.removeTextureForKey(entry.first);
        return true;
    });
    // A font can be released again once none of its pictures waits any more.
    std::erase_if(_releasedFonts, [&](const std::string& base) {
        return !_pendingTextures.count(base + ".png") && !_pendingTextures.count(base + ".webp");
    });
}

// ---- Texts

std::string LibTexture::removeSuffix(const std::string& text) {
    const size_t point = text.rfind('.');
    return point == text.npos || point + 1 == text.size() ? text : text.substr(0, point);
}

std::string LibTexture::lrTrim(const std::string& text) {
    constexpr const char* Blanks = " \t\n\v\f\r";
    const size_t begin = text.find_first_not_of(Blanks);
    return begin == text.npos ? std::string() : text.substr(begin, text.find_last_not_of(Blanks) - begin + 1);
}

std::string LibTexture::removePathFast(const std::string& path) {
    return path.substr(path.rfind('/') + 1);
}

std::vector<std::string> LibTexture::splitStr(const std::string& text, char delimiter) {
    std::vector<std::string> pieces;
    for (size_t begin = 0; begin < text.size();) {
        const size_t end = std::min(text.find(delimiter, begin), text.size());
        pieces.push_back(lrTrim(text.substr(begin, end - begin)));
        begin = end + 1;
    }
    return pieces;
}

std::vector<std::string> LibTexture::safeSplitStr(const std::string& text, char delimiter, size_t byteLimit) {
    std::vector<std::string> pieces;
    std::string piece;
    for (size_t at = 0; at < text.size();) {
        const size_t length = std::min(lengthOfCharacter(text[at]), text.size() - at);
        const bool cut = text[at] == delimiter;
        if (!cut) piece.append(text, at, length);
        at += length;
        if (cut || piece.size() >= byteLimit) pieces.push_back(std::exchange(piece, {}));
    }
    if (!piece.empty()) pieces.push_back(piece);
    return pieces;
}

void LibTexture::consoleLog(const std::string& text, char delimiter) {
    base::log::info("texture", "%sconsoleLog", removePathFast(__FILE__).c_str());
    for (const std::string& piece : safeSplitStr(text, delimiter, 300))
        base::log::info("texture", "\t%s", piece.c_str());
}
