/*
 * Keeps values in a key-value store and whole files in a folder, both below the sync or the local
 * folder according to the kind of space. Typed reads and writes fetch the store through `getMMKV`,
 * so they reach the new one after a `close` and `open`. File writes and removals pass through the
 * shared worker, which keeps them in order. The mutex guards the store pointer and the list of
 * file names.
 */
#include "local_storage/spaces/DataSaveSpace.h"

#include <cstring>
#include <fstream>

#include "base/Packing.h"
#include "base/SafeFile.h"
#include "engine/files/Files.h"
#include "local_storage/Utils.h"

namespace fs = std::filesystem;

namespace {

fs::path kindDir(bool isSynchronised) {
    return isSynchronised ? Utils::getSyncDir() : Utils::getLocalDir();
}

}  // namespace

std::string generateFinalSpaceName(const std::string& name, bool isSynchronised) {
    return (isSynchronised ? "_sync_" : "_local_") + name;
}

// An empty name gives the "mmkv" folder itself, so named spaces lie inside the folder of the
// default one: "mmkv/a" for "a".
fs::path generateMMKVFilePath(bool isSynchronised, const std::string& name) {
    return kindDir(isSynchronised) / "mmkv" / name;
}

fs::path generateDocumentFilePath(bool isSynchronised, const std::string& name) {
    return kindDir(isSynchronised) / "document" / name;
}

DataSaveSpace::DataSaveSpace(const std::string& name, const std::string& encryptionKey, bool isSynchronised,
                             base::Worker& worker)
    : _spaceId(generateFinalSpaceName(name, isSynchronised)),
      _storeDir(generateMMKVFilePath(isSynchronised, name)),
      _documentDir(generateDocumentFilePath(isSynchronised, name)),
      _encryptionKey(encryptionKey),
      _worker(worker) {
    open();
}

// Holds the lock throughout, so other threads get the new store only when it is ready. Names are
// read anew because the folder may have been replaced.
void DataSaveSpace::open() {
    std::lock_guard guard(_mutex);
    _store = keyvalue::open(_spaceId, _storeDir, _encryptionKey);
    std::error_code ignored;
    fs::create_directories(_documentDir, ignored);
    _fileNames.clear();
    for (const auto& entry : fs::directory_iterator(_documentDir, ignored)) {
        const std::string name = entry.path().filename();
        // Skips subfolders, among them those of named spaces when this is the default one, and
        // unfinished files.
        if (entry.is_regular_file(ignored) && !name.ends_with(base::UnfinishedEnding)) _fileNames.insert(name);
    }
}

void DataSaveSpace::close() {
    // `_store` keeps pointing at the closed store, so calls that come before `open` meet no null
    // pointer.
    getMMKV()->close();
}

// Hands out a share in the store, which therefore lives until the caller is done, even if `open`
// replaces it meanwhile.
std::shared_ptr<keyvalue::Store> DataSaveSpace::getMMKV() const {
    std::lock_guard guard(_mutex);
    return _store;
}

bool DataSaveSpace::getBoolForKey(const std::string& key, bool otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
int32_t DataSaveSpace::getIntegerForKey(const std::string& key, int32_t otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
int64_t DataSaveSpace::getInt64ForKey(const std::string& key, int64_t otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
float DataSaveSpace::getFloatForKey(const std::string& key, float otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
double DataSaveSpace::getDoubleForKey(const std::string& key, double otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
std::string DataSaveSpace::getStringForKey(const std::string& key, const std::string& otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}
std::vector<std::string> DataSaveSpace::getVectorForKey(const std::string& key,
                                                        const std::vector<std::string>& otherwise, bool* found) const {
    return getMMKV()->get(key, otherwise, found);
}

// A stored text that isn't base-64 gives way to the default, and a default that isn't either gives
// no bytes. The stored text "QUI=" is answered as the two bytes "AB".
std::string DataSaveSpace::getDataForKey(const std::string& key, const std::string& otherwise, bool* found) const {
    auto bytes = base::fromBase64(getStringForKey(key, otherwise, found));
    if (!bytes) bytes = base::fromBase64(otherwise);
    return bytes.value_or("");
}

bool DataSaveSpace::setBoolForKey(const std::string& key, bool value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setIntegerForKey(const std::string& key, int32_t value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setInt64ForKey(const std::string& key, int64_t value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setFloatForKey(const std::string& key, float value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setDoubleForKey(const std::string& key, double value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setStringForKey(const std::string& key, const std::string& value) {
    return getMMKV()->set(key, value);
}
bool DataSaveSpace::setVectorForKey(const std::string& key, const std::vector<std::string>& value) {
    return getMMKV()->set(key, value);
}

bool DataSaveSpace::setDataForKey(const std::string& key, const char* text) {
    return setDataForKey(key, text, strlen(text));
}

bool DataSaveSpace::setDataForKey(const std::string& key, const char* bytes, size_t length) {
    return setStringForKey(key, base::toBase64({bytes, length}));
}

void DataSaveSpace::removeKey(const std::string& key) {
    getMMKV()->remove(key);
}

bool DataSaveSpace::backupMMKV() const {
    return getMMKV()->backUp(_storeDir + "/backup");
}
bool DataSaveSpace::restoreMMKV() {
    return getMMKV()->restore(_storeDir + "/backup");
}

std::string DataSaveSpace::getFilesFolder() const {
    return _documentDir + "/";
}

bool DataSaveSpace::persistFile(const std::string& name, const std::string& content) {
    bool isWritten = false;
    _worker.runBetweenJobs([&] { isWritten = base::replaceFile(getFilesFolder() + name, content); });
    // Locked only after the wait for the worker: a callback on the storage thread may ask this
    // space for its files, and both would wait forever if the lock were already held.
    std::lock_guard guard(_mutex);
    if (isWritten) _fileNames.insert(name);
    return isWritten;
}

// True says just that the write is queued; `done`, which may be empty, gets the outcome. The name
// is listed before the write happens.
bool DataSaveSpace::persistFile(const std::string& name, const std::string& content, std::function<void(bool)> done) {
    {
        std::lock_guard guard(_mutex);
        _fileNames.insert(name);
    }
    _worker.post([path = getFilesFolder() + name, content, done = std::move(done)] {
        const bool isWritten = base::replaceFile(path, content);
        if (done) done(isWritten);
    });
    return true;
}

// Reads on the calling thread without waiting for the worker, so a write that is still queued
// isn't seen.
bool DataSaveSpace::readFile(const std::string& name, std::string& content) const {
    auto bytes = base::readFile(getFilesFolder() + name);
    if (bytes) content = std::move(*bytes);
    return bytes.has_value();
}

// `done` must not be empty. It gets "" for a missing file as for an empty one.
bool DataSaveSpace::readFile(const std::string& name, std::function<void(std::string)> done) const {
    _worker.post([path = getFilesFolder() + name, done = std::move(done)] { done(base::readFile(path).value_or("")); });
    return true;
}

// From a file of 10 bytes, offset 6 with length 4 succeeds, while offset 8 with length 4 reads 2
// bytes and answers false, with `content` resized to 4 all the same. A file that can't be opened
// leaves `content` alone.
bool DataSaveSpace::readPartialFile(const std::string& name, std::string& content, size_t offset, size_t length) const {
    std::ifstream file(getFilesFolder() + name, std::ios::binary);
    if (!file) return false;
    content.resize(length);
    file.seekg(std::streamoff(offset)).read(content.data(), std::streamsize(length));
    return file.good();
}

bool DataSaveSpace::removeFile(const std::string& name) {
    bool isRemoved = false;
    // Waits its turn, so that a write queued earlier can't bring the file back after the removal.
    _worker.runBetweenJobs([&] {
        std::error_code ignored;
        isRemoved = fs::remove(getFilesFolder() + name, ignored);
    });
    return isRemoved;
}

std::set<std::string> DataSaveSpace::listAllFiles() const {
    std::lock_guard guard(_mutex);
    return _fileNames;
}

void DataSaveSpace::addSearchPath(bool front) const {
    engine::Files::get().addSearchPath(getFilesFolder(), front);
}
