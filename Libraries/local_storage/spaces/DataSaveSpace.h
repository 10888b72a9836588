#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <mutex>
#include <set>
#include <string>
#include <vector>

#include "base/Worker.h"
#include "keyvalue/Store.h"

/// "_sync_" or "_local_" and the name: how the key-value store knows a space.
std::string generateFinalSpaceName(const std::string& name, bool isSynchronised);
std::filesystem::path generateMMKVFilePath(bool isSynchronised, const std::string& name);
std::filesystem::path generateDocumentFilePath(bool isSynchronised, const std::string& name);

/// A place of its own for saved data: values by key, and a folder of whole files.
///
/// `DataSave` opens and owns spaces. One that travels to the cloud is closed for a moment when downloaded data takes
/// its place; in that time it answers defaults and takes nothing.
class DataSaveSpace {
public:
    DataSaveSpace(const std::string& name, const std::string& encryptionKey, bool isSynchronised, base::Worker& worker);

    // ---- Values. Without one the default is answered, and `found` is false.

    bool getBoolForKey(const std::string& key, bool otherwise = false, bool* found = nullptr) const;
    int32_t getIntegerForKey(const std::string& key, int32_t otherwise = 0, bool* found = nullptr) const;
    int64_t getInt64ForKey(const std::string& key, int64_t otherwise = 0, bool* found = nullptr) const;
    float getFloatForKey(const std::string& key, float otherwise = 0, bool* found = nullptr) const;
    double getDoubleForKey(const std::string& key, double otherwise = 0, bool* found = nullptr) const;
    std::string getStringForKey(const std::string& key, const std::string& otherwise = "", bool* found = nullptr) const;
    std::vector<std::string> getVectorForKey(const std::string& key, const std::vector<std::string>& otherwise = {},
                                             bool* found = nullptr) const;
    /// Bytes; the default is their base-64 text.
    std::string getDataForKey(const std::string& key, const std::string& otherwise = "", bool* found = nullptr) const;

    bool setBoolForKey(const std::string& key, bool value);
    bool setIntegerForKey(const std::string& key, int32_t value);
    bool setInt64ForKey(const std::string& key, int64_t value);
    bool setFloatForKey(const std::string& key, float value);
    bool setDoubleForKey(const std::string& key, double value);
    bool setStringForKey(const std::string& key, const std::string& value);
    bool setVectorForKey(const std::string& key, const std::vector<std::string>& value);
    /// A text as bytes, up to its first zero; the second form takes all.
    bool setDataForKey(const std::string& key, const char* text);
    bool setDataForKey(const std::string& key, const char* bytes, size_t length);
    void removeKey(const std::string& key);

    std::shared_ptr<keyvalue::Store> getMMKV() const;
    bool backupMMKV() const;
    bool restoreMMKV();

    // ---- Whole files, by name or by a path inside the folder. Writes happen in the order of the calls.

    /// Ends in "/".
    std::string getFilesFolder() const;
    std::string getWritablePath() const { return getFilesFolder(); }

    /// False when the old file, if any, stayed.
    bool persistFile(const std::string& name, const std::string& content);
    /// Returns at once; the callback runs on the storage thread.
    bool persistFile(const std::string& name, const std::string& content, std::function<void(bool)> done);
    /// False, with `content` as it was, when there is none.
    bool readFile(const std::string& name, std::string& content) const;
    bool readFile(const std::string& name, std::function<void(std::string)> done) const;
    /// False when the file ends before `length` bytes.
    bool readPartialFile(const std::string& name, std::string& content, size_t offset, size_t length) const;
    bool removeFile(const std::string& name);
    /// The files found at the opening and written since, also when they were removed.
    std::set<std::string> listAllFiles() const;

    /// Lets the game find these files by name.
    void addSearchPath(bool front) const;

    // ---- For `DataSave`, when the folders below change.

    void close();
    void open();

private:
    const std::string _spaceId, _storeDir, _documentDir, _encryptionKey;
    base::Worker& _worker;
    mutable std::mutex _mutex;
    std::shared_ptr<keyvalue::Store> _store;
    std::set<std::string> _fileNames;
};
