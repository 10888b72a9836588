/*
 * Holds parsed scenes under their full paths: adding one looks the path up first and reads and
 * parses the file only on a miss, while lookup and removal also take a name that is a key already.
 */
#include "drovik/reader/DrovikProtobufCache.h"

#include "engine/files/Files.h"

namespace drovik {

DrovikProtobufCache* DrovikProtobufCache::getInstance() {
    static DrovikProtobufCache* cache = new DrovikProtobufCache;
    return cache;
}

const DrovikInfo::VornFile* DrovikProtobufCache::addDrovikInfo(const std::string& name) {
    const std::string path = engine::Files::get().getFullPath(name);
    const auto found = _scenes.find(path);
    if (found != _scenes.end()) return found->second.get();

    auto scene = std::make_unique<DrovikInfo::VornFile>();
    // An empty path stands for a name without a file: nothing is read, and the scene parsed from
    // no bytes is kept under the empty key.
    const std::string bytes = path.empty() ? std::string() : engine::Files::get().readBytes(path).value_or("");
    if (!scene->ParseFromString(bytes)) return nullptr;
    return _scenes.emplace(path, std::move(scene)).first->second.get();
}

const DrovikInfo::VornFile* DrovikProtobufCache::getDrovikInfoForKey(const std::string& name) const {
    const auto found = _scenes.find(findKey(name));
    return found == _scenes.end() ? nullptr : found->second.get();
}

void DrovikProtobufCache::removeDrovikInfoForKey(const std::string& name) {
    _scenes.erase(findKey(name));
}

std::string DrovikProtobufCache::findKey(const std::string& name) const {
    return _scenes.count(name) ? name : engine::Files::get().getFullPath(name);
}

}  // namespace drovik
