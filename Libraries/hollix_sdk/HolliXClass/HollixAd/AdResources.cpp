/*
 * Walks an ad's record and loads or drops each file it lists. Element 0 is the folder, and
 * elements 1 to 4 are lists of names, each matched with the `Kind` that knows its cache. Both
 * directions use the same walk, so what one call caches the other finds under the same path.
 */
#include "hollix_sdk/HolliXClass/HollixAd/AdResources.h"

#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "engine/sounds/FileSounds.h"

namespace house_ads {

namespace {

using namespace engine;
using Path = const std::string&;

struct Kind {
    void (*cache)(Path);
    void (*remove)(Path);
};

constexpr Kind Sheets{[](Path path) { SpriteFrameCache::get().addSheet(path); },
                      [](Path path) { SpriteFrameCache::get().removeSheet(path); }};
constexpr Kind Pictures{[](Path path) { TextureCache::get().addImage(path); },
                        [](Path path) { TextureCache::get().removeTextureForKey(path); }};
constexpr Kind Sounds{[](Path path) { FileSounds::get().preload(path, nullptr); },
                      [](Path path) { FileSounds::get().uncache(path); }};

/// The lists of a record, which follow its folder.
constexpr Kind Kinds[] = {Sheets, Pictures, Sounds, Pictures};

// Refers to text inside the record, so the record must outlive the result.
Path folderOf(const json::Value& record) {
    return record[size_t(0)].asText();
}

// `deed` picks the loading or the removing half of each kind. With `i` at 2, the names in element
// 3 are sounds, and "hit.mp3" becomes the folder, a slash and "hit.mp3".
void forEachFile(const json::Value& record, void (*Kind::*deed)(Path)) {
    for (size_t i = 0; i < std::size(Kinds); ++i)
        for (const json::Value& name : record[i + 1].asList()) (Kinds[i].*deed)(folderOf(record) + "/" + name.asText());
}

}  // namespace

void cacheResources(const json::Value& record) {
    if (folderOf(record).empty()) return;
    Files::get().addSearchPath(folderOf(record), true);
    forEachFile(record, &Kind::cache);
}

void removeResources(const json::Value& record) {
    // An empty folder must stop here: the search below would find the empty text in every path and
    // take out whichever stands first.
    if (folderOf(record).empty()) return;
    forEachFile(record, &Kind::remove);
    std::vector<std::string> paths = Files::get().getSearchPaths();
    // Looks for the folder anywhere within a path, so an added slash or prefix doesn't matter. One
    // call takes out the first match only.
    const auto own = std::ranges::find_if(paths, [&](Path path) { return path.find(folderOf(record)) != path.npos; });
    if (own == paths.end()) return;
    paths.erase(own);
    Files::get().setSearchPaths(std::move(paths));
}

}  // namespace house_ads
