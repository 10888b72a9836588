#include "base/SafeFile.h"
#include "keyvalue/Journal.h"
#include "local_storage/Folders.h"
#include "local_storage/SQLiteManager.h"
#include "local_storage/Utils.h"
#include "local_storage/spaces/CommitListener.h"
#include "local_storage/spaces/DataSave.h"

namespace fs = std::filesystem;

namespace {

// Unfinished work lies under names that nothing else reads.
fs::path packingDir() {
    return Utils::getRootDir() / "packing";
}
fs::path unpackingDir() {
    return Utils::getRootDir() / "unpacking";
}

/// Files that SQLite keeps beside the database, those whose writing was cut short, and damaged ones.
bool isScratch(const std::string& file, const fs::path& database) {
    return file.starts_with(database.string() + "-") || file.ends_with(base::UnfinishedEnding) ||
           file.ends_with(keyvalue::Journal::DamagedEnding);
}

/// Gives the synchronised folder its place, from which the one before was moved away. Others who write there meanwhile
/// make the folder anew, perhaps several times; nothing of that is progress.
bool moveIntoPlace(const fs::path& folder) {
    for (int attempt = 0; attempt < 200 && folders::exists(folder); ++attempt) {
        if (folders::remove(Utils::getSyncDir()) && folders::rename(folder, Utils::getSyncDir())) return true;
    }
    return false;
}

/// What another thread deletes or renames meanwhile is no failure.
bool copyFile(const fs::path& from, const fs::path& to) {
    std::error_code problem;
    fs::copy_file(from, to, fs::copy_options::overwrite_existing, problem);
    return !problem || !folders::exists(from);
}

/// As a plain file only when it is none that SQLite reads: its newest rows stand in a log beside it.
bool copyDatabase(const fs::path& from, const fs::path& to) {
    const int result = SQLiteManager::copyDatabase(from, to);
    return result == 0 || ((SQLiteManager::meansDamage(result) || !folders::exists(from)) && copyFile(from, to));
}

}  // namespace

/// Brings what a killed process left to its end, before anybody opens the folders.
void DataSave::repairPayload() {
    for (const fs::path& unfinished : {packingDir(), unpackingDir()}) folders::remove(unfinished);
    // Both are there only between the two steps of a commit. The downloaded data is whole by then.
    const bool isHalfway = folders::exists(Utils::getSyncTempDir()) && folders::exists(Utils::getDropedDir());
    if (!isHalfway && folders::exists(Utils::getSyncDir())) return;
    if (!moveIntoPlace(Utils::getSyncTempDir())) moveIntoPlace(Utils::getDropedDir());
}

std::pair<bool, std::string> DataSave::getSyncData() {
    if (!_oldDataConverted) return {false, ""};
    std::lock_guard only(_payload);
    bool isCopied = false;
    _worker.runBetweenJobs([&] {
        std::lock_guard guard(_mutex);
        isCopied = folders::remove(packingDir()) && copySyncDir(packingDir());
    });
    std::string payload = isCopied ? Utils::compress_folder_to_string(packingDir()) : "";
    folders::remove(packingDir());
    return {!payload.empty(), std::move(payload)};
}

/// Open stores and the database write on, so each is copied in one whole state of its own.
bool DataSave::copySyncDir(const fs::path& target) {
    const fs::path database = _sync.defaultSpace().getFilesFolder() + SQLiteManager::FileName;
    const auto entries = folders::listBelow(Utils::getSyncDir());
    std::error_code problem;
    fs::create_directories(target, problem);
    if (!entries || problem) return false;

    for (const fs::directory_entry& entry : *entries) {
        const fs::path copy = target / entry.path().lexically_relative(Utils::getSyncDir());
        if (entry.is_directory(problem)) {
            fs::create_directory(copy, problem);
            if (problem) return false;
        } else if (entry.path() == database) {
            if (!copyDatabase(database, copy)) return false;
        } else if (!isScratch(entry.path(), database)) {
            if (!copyFile(entry.path(), copy)) return false;
        }
    }
    for (const auto& [name, space] : _sync.spaces) {
        const fs::path copy = target / generateMMKVFilePath(true, name).lexically_relative(Utils::getSyncDir());
        if (!space->getMMKV()->backUp(copy)) return false;
    }
    return true;
}

bool DataSave::loadSyncData(const std::string& payload) {
    std::lock_guard only(_payload);
    bool isReady = false;
    _worker.runBetweenJobs([&] {
        std::lock_guard guard(_mutex);
        isReady =
            isProgressInPlace() && folders::remove(Utils::getSyncTempDir()) && folders::remove(Utils::getDropedDir());
    });
    if (!isReady) return false;
    // An empty or a foreign archive may be whole too, but it is nobody's progress.
    const bool isWhole = folders::remove(unpackingDir()) && Utils::extract_zip_from_string(payload, unpackingDir()) &&
                         folders::exists(unpackingDir() / "mmkv");
    std::lock_guard guard(_mutex);
    if (isWhole && folders::rename(unpackingDir(), Utils::getSyncTempDir())) return true;
    folders::remove(unpackingDir());
    return false;
}

bool DataSave::hasWaitingSyncData() {
    std::lock_guard guard(_mutex);
    return folders::exists(Utils::getSyncTempDir());
}

/// It loses its name first, so that no kill leaves half of it waiting.
bool DataSave::discardSyncData() {
    std::lock_guard only(_payload);
    if (!hasWaitingSyncData()) return true;
    return isProgressInPlace() && folders::remove(unpackingDir()) &&
           folders::rename(Utils::getSyncTempDir(), unpackingDir()) && folders::remove(unpackingDir());
}

/// False after a commit that could neither finish nor go back. The next start repairs it with the folders as they are.
bool DataSave::isProgressInPlace() const {
    return !_sync.defaultSpace().getMMKV()->isClosed();
}

bool DataSave::commitSyncData() {
    {
        std::lock_guard guard(_mutex);
        if (!folders::exists(Utils::getSyncTempDir()) || !isProgressInPlace()) return false;
    }
    CommitListener::tellBefore();
    bool isReplaced = false;
    // The worker may still be deleting what the commit before this one replaced.
    _worker.runBetweenJobs([&] {
        std::lock_guard guard(_mutex);
        for (const auto& [name, space] : _sync.spaces) space->close();
        const fs::path replaced = Utils::getDropedDir();
        const bool isAway = folders::remove(replaced) && folders::rename(Utils::getSyncDir(), replaced);
        isReplaced = isAway && moveIntoPlace(Utils::getSyncTempDir());
        if (isAway && !isReplaced && !moveIntoPlace(replaced)) return;
        for (const auto& [name, space] : _sync.spaces) space->open();
        readNames(_sync);
    });
    CommitListener::tellAfter(isReplaced);
    if (isReplaced) _startCleanDropedData();
    return isReplaced;
}

void DataSave::_startCleanDropedData() {
    _worker.post([] { folders::remove(Utils::getDropedDir()); });
}
