#include "hollix_sdk/HolliXClass/progress_sync/BaseDataSaver.h"

#include <iostream>

#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "local_storage/Folders.h"
#include "local_storage/Utils.h"
#include "local_storage/spaces/DataSave.h"

namespace fs = std::filesystem;

namespace HollixSDK {

namespace {

// ---- The storage spaces, in which the engine's settings lie too

SyncData saveSpaces() {
    auto [success, data] = DataSave::getInstance()->getSyncData();
    return {success, std::move(data)};
}

bool loadSpaces(const std::string& blob) {
    return DataSave::getInstance()->loadSyncData(blob);
}

bool discardSpaces() {
    return DataSave::getInstance()->discardSyncData();
}

/// After a kill inside the commit nothing may be left to move.
bool commitSpaces() {
    DataSave& storage = *DataSave::getInstance();
    if (storage.hasWaitingSyncData() && !storage.commitSyncData()) return false;
    for (const std::string& key : storage.getInsyncKeys()) engine::Settings::get().remove(key);
    return true;
}

// ---- The host's settings files

// It outlives the program's end, as a worker may still be packing then.
const auto& SettingsFiles = *new std::set<std::string>{"EnginePrefsFile.xml", "EnginePrefsFiles.xml"};
constexpr char Staging[] = "temp";

/// Nothing when the host has none.
std::optional<fs::path> settingsFolder() {
    const fs::path folder = HollixPlatform::getUserDefaultFilePath();
    std::error_code ignored;
    return fs::is_directory(folder, ignored) ? std::optional(folder) : std::nullopt;
}

SyncData saveSettings() {
    const auto folder = settingsFolder();
    std::string archive = folder ? Utils::compress_folder_to_string(*folder, SettingsFiles) : "";
    return {!archive.empty(), std::move(archive)};
}

bool loadSettings(const std::string& blob) {
    const auto folder = settingsFolder();
    if (!folder) return false;
    const bool isStaged = Utils::extract_zip_from_string(blob, *folder / Staging);
    folders::remove(*folder / Staging / Staging);  // the other phone's; it would grow deeper with every restore
    isStaged ? HollixPlatform::wroteToUserDefaultFileSuccess() : HollixPlatform::wroteToUserDefaultFileFailed();
    return isStaged;
}

bool discardSettings() {
    const auto folder = settingsFolder();
    return !folder || folders::remove(*folder / Staging);
}

bool commitSettings() {
    if (!processAndroidSP()) return false;
    HollixPlatform::wroteToUserDefaultFileSuccess();
    return true;
}

// ---- Both, in the order of their commits

constexpr struct {
    const char* key;
    SyncData (*save)();
    bool (*load)(const std::string&);
    bool (*discard)();
    bool (*commit)();
} Halves[] = {
    {"__hollix_data_sync", saveSpaces, loadSpaces, discardSpaces, commitSpaces},
    {"__user_default_sync", saveSettings, loadSettings, discardSettings, commitSettings},
};

}  // namespace

BaseDataSaver* BaseDataSaver::getInstance() {
    static auto* only = new BaseDataSaver;
    return only;
}

BaseDataSaver::BaseDataSaver() {
    ProgressSyncManager& sync = *ProgressSyncManager::getInstance();
    for (const auto& half : Halves) {
        sync.registerSaveCallback(half.key, half.save);
        sync.registerLoadCallback(half.key, half.load);
        sync.registerDiscardCallback(half.key, half.discard);
        sync.registerDownloadCommitCallback(half.key, half.commit);
    }
}

BaseDataSaver::~BaseDataSaver() {
    ProgressSyncManager& sync = *ProgressSyncManager::getInstance();
    for (const auto& half : Halves) {
        sync.removeSaveCallback(half.key);
        sync.removeLoadCallback(half.key);
        sync.removeDiscardCallback(half.key);
        sync.removeDownloadCommitCallback(half.key);
    }
}

bool BaseDataSaver::isProgressStaged() {
    return DataSave::getInstance()->hasWaitingSyncData();
}

/// Only the files that an upload takes: a snapshot may hold anything, and the host keeps others there.
bool processAndroidSP() {
    const auto folder = settingsFolder();
    std::error_code problem;
    if (!folder || !fs::is_directory(*folder / Staging, problem)) return false;
    if (!HollixPlatform::prepareReloadUserDefault()) return false;
    for (const std::string& name : SettingsFiles) {
        const fs::path staged = *folder / Staging / name;
        if (!fs::is_regular_file(staged, problem)) continue;
        fs::rename(staged, *folder / name, problem);
        if (!problem) continue;
        std::cerr << "【BaseDataSaver】移动文件失败: " << staged << " - " << problem.message() << '\n';
        HollixPlatform::wroteToUserDefaultFileFailed();
        return false;
    }
    return true;
}

}  // namespace HollixSDK
