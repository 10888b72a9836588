#include "base/Log.h"
#include "base/SafeFile.h"
#include "local_storage/Folders.h"
#include "local_storage/spaces/DataSave.h"

namespace fs = std::filesystem;

namespace {

/// Files whose path contains one of these belong to others in the same folder: the spaces themselves, and what the
/// application's Java side keeps.
constexpr const char* ExcludedFiles[] = {"_game_data",
                                         ".com.google.firebase.crashlytics.files.v2",
                                         "firebase_activate.json",
                                         "UnityAdsStorage-private-data",
                                         "sp_global_file",
                                         "sp_global_privacy",
                                         "ttopenadsdk",
                                         "ia-global.config",
                                         "tt_sdk_event_",
                                         "UnityAdsStorage-public-data",
                                         "tt_ads_",
                                         "TTCache"};

template <class Parts>
bool containsOneOf(const std::string& path, const Parts& parts) {
    return std::any_of(std::begin(parts), std::end(parts),
                       [&](const auto& part) { return path.find(part) != std::string::npos; });
}

/// The copy is on the disk when this returns, its name too.
bool copyWhole(const fs::path& from, const fs::path& to) {
    const auto bytes = base::readFile(from);
    return bytes && base::replaceFile(to, *bytes) && base::syncFolder(to.parent_path());
}

}  // namespace

void DataSave::tryConvertOldData(const DataSyncConfig& config, bool force) {
    if (force || (config.enableOldDataConvert && !_oldDataConverted)) _convertOldData(config);
}

void DataSave::_convertOldData(const DataSyncConfig& config) {
    if (_conversionStarted.exchange(true)) return;
    if (!_convertOldFileData(config)) _conversionStarted = false;
}

/// The game lives in the old place until every file has its copy, and in the new one from then on. So whenever this
/// ends, one of them is complete.
bool DataSave::_convertOldFileData(const DataSyncConfig& config) {
    const auto entries = folders::listBelow(_hostFolder);
    if (!entries) return false;
    std::vector<std::pair<std::string, std::string>> copies;
    bool isWhole = true;
    for (const fs::directory_entry& entry : *entries) {
        std::error_code ignored;
        const std::string path = entry.path().lexically_relative(_hostFolder).string();
        if (!fs::is_regular_file(entry.symlink_status(ignored)) || containsOneOf(path, ExcludedFiles)) continue;
        const bool isLocal = config.insyncExactFiles.contains(path) || containsOneOf(path, config.insyncContainsFiles);
        const DataSaveSpace& space = (isLocal ? _local : _sync).defaultSpace();
        copies.emplace_back(entry.path(), space.getFilesFolder() + path);
        isWhole = copyWhole(copies.back().first, copies.back().second);
        if (!isWhole) break;
    }

    DataSaveSpace& local = _local.defaultSpace();
    isWhole = isWhole && local.setBoolForKey(ConvertedKey, true) && local.getMMKV()->sync();
    if (isWhole) {
        _oldDataConverted = true;
    } else {
        base::log::error("DataSave", "old data stays where it is, since not all of it could be copied");
    }
    // Copies must not come back with the next attempt, but in a place that is in use they took those of older files.
    if (!isWhole && _oldDataConverted) return false;
    if (!isWhole) local.removeKey(ConvertedKey);  // the disk may still take what it has refused
    for (const auto& [original, copy] : copies) folders::remove(isWhole ? original : copy);
    return isWhole;
}

bool DataSave::_checkOldKVNoNeedSync(const std::string& key) const {
    return _insyncKeys.contains(key);
}

DataSaveSpace& DataSave::spaceOfOldKey(const std::string& key) {
    std::lock_guard guard(_mutex);
    return (_checkOldKVNoNeedSync(key) ? _local : _sync).defaultSpace();
}

bool DataSave::convertKVInt(const std::string& key, int value) {
    return spaceOfOldKey(key).setIntegerForKey(key, value);
}
bool DataSave::convertKVBool(const std::string& key, bool value) {
    return spaceOfOldKey(key).setBoolForKey(key, value);
}
bool DataSave::convertKVFloat(const std::string& key, float value) {
    return spaceOfOldKey(key).setFloatForKey(key, value);
}
bool DataSave::convertKVDouble(const std::string& key, double value) {
    return spaceOfOldKey(key).setDoubleForKey(key, value);
}
bool DataSave::convertKVString(const std::string& key, const std::string& value) {
    return spaceOfOldKey(key).setStringForKey(key, value);
}
