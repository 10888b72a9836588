#include "local_storage/BigFile.h"

#include <openssl/sha.h>

#include "base/Log.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "host/Host.h"
#include "local_storage/Folders.h"
#include "local_storage/packed/Form.h"

using engine::Files;

namespace {

constexpr std::string_view AssetsRoot = "assets/";

std::string lastPart(const std::string& path) {
    return path.substr(path.find_last_of("/\\") + 1);
}

std::string hashOf(const std::string& bytes) {
    std::string hash(SHA256_DIGEST_LENGTH, '\0');
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(),
           reinterpret_cast<unsigned char*>(hash.data()));
    return hash;
}

}  // namespace

BigFile* BigFile::getInstance() {
    static auto* only = new BigFile(false);
    return only;
}

BigFile::BigFile(bool cacheEnabled) : _cacheEnabled(cacheEnabled) {
    _mainDataPath = Files::get().getFullPath(packed::IndexName);
    _hunXiao = !_mainDataPath.empty();
    setupPackName();
    if (!_hunXiao) return;
    _packRoot = _mainDataPath.substr(0, _mainDataPath.find(packed::IndexName));
    _efxDir = Files::get().getInsyncPath() + "_efx/";
    installHooks();
    setupConfFileRoot();
}

BigFile::~BigFile() {
    if (_hunXiao) Files::get().setPacking({});
}

void BigFile::setupPackName() {
    _packageName = host::packageName();
}

void BigFile::setupConfFileRoot() {
    if (!_hunXiao) return;
    std::string bytes = Files::get().readBytes(_mainDataPath).value_or("");
    const std::string hash = hashOf(bytes);
    rc4_crypt(bytes);
    std::string error;
    _index = json::parse(bytes, &error);
    if (!error.empty()) base::log::error("BigFile", "%s can't be read: %s", _mainDataPath.c_str(), error.c_str());

    // Banks of an older build go before the first new one comes.
    if (base::readFile(_efxDir + "index") != hash && folders::remove(_efxDir)) {
        base::replaceFile(_efxDir + "index", hash);
    }
    checkDecodeMusicFiles();
}

std::string BigFile::musicFileOf(const json::Value& entry) const {
    return lastPart(entry["fileName"].asText()) + "." + entry["ext"].asText();
}

void BigFile::checkDecodeMusicFiles() const {
    for (const auto& [path, entry] : _index["path"].asObject()) {
        const std::string target = _efxDir + musicFileOf(entry);
        if (entry["type"].asText() == packed::Music && !folders::exists(target)) {
            decSingleFile(entry["fileName"].asText(), target);
        }
    }
}

void BigFile::decSingleFile(const std::string& packedName, const std::string& target) const {
    const std::string path = _packRoot + packedName;
    std::optional<std::string> bytes = Files::get().readBytes(path);
    if (bytes && !needDecode(path)) rc4_crypt(*bytes);  // else the file access has done it
    if (!bytes || !base::replaceFile(target, *bytes)) {
        base::log::error("BigFile", "no sound bank from %s", packedName.c_str());
    }
}

void BigFile::installHooks() {
    Files::get().setPacking({
        .redirect = [this](std::string& folder, std::string& file) { targetFileNameFromDirAndFile(folder, file); },
        .cached = [this](const std::string& path) { return getDataFromCache(path); },
        .decode =
            [this](const std::string& path, std::string& bytes) {
                if (!needDecode(path)) return;
                rc4_crypt(bytes);
                saveDataToCache(path, bytes);
            },
    });
}

std::vector<std::string> BigFile::getWiseBnkFiles() const {
    std::vector<std::string> names;
    for (const json::Value& path : _index["bnk"].asList()) names.push_back(lastPart(path.asText()));
    return names;
}

void BigFile::targetFileNameFromDirAndFile(std::string& folder, std::string& file) const {
    const std::string path = folder + file;
    if (path.size() < AssetsRoot.size()) return;
    const json::Value& entry = _index["path"][std::string_view(path).substr(AssetsRoot.size())];
    if (entry.isNull()) return;

    const bool isMusic = entry["type"].asText() == packed::Music;
    const std::string target =
        isMusic ? _efxDir + musicFileOf(entry) : std::string(AssetsRoot) + entry["fileName"].asText();
    file = lastPart(target);
    folder = target.substr(0, target.size() - file.size());
}

bool BigFile::needDecode(const std::string& fullPath) const {
    if (fullPath.find(_packRoot) == fullPath.npos) return false;
    return _index["decode"].has(std::string_view(fullPath).substr(_packRoot.size()));
}

void BigFile::rc4_crypt(std::string& bytes) const {
    packed::cipher(bytes, _packageName);
}

void BigFile::saveDataToCache(const std::string& path, const std::string& bytes) {
    if (!_cacheEnabled) return;
    std::lock_guard guard(_cacheMutex);
    _dataCache[path] = bytes;
}

std::optional<std::string> BigFile::getDataFromCache(const std::string& path) const {
    std::lock_guard guard(_cacheMutex);
    const auto found = _dataCache.find(path);
    return found == _dataCache.end() ? std::nullopt : std::optional(found->second);
}

void BigFile::clearDataCache() {
    std::lock_guard guard(_cacheMutex);
    _dataCache.clear();
}
