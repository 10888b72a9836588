#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "engine/values/Ref.h"
#include "json/Value.h"

/// Lets the engine read packed resources as if they were plain ones. Without an index in the packed form it changes
/// nothing.
class BigFile : public engine::Ref {
public:
    /// Made on first use, once the search paths are set and saved data has its place.
    static BigFile* getInstance();

    /// Tests make their own, one at a time.
    explicit BigFile(bool cacheEnabled);
    ~BigFile() override;

    /// Whether the resources are packed.
    bool isHunXiao() const { return _hunXiao; }
    /// The names of all sound banks, which no folder lists in the packed form.
    std::vector<std::string> getWiseBnkFiles() const;

    // ---- What the engine's file access asks

    /// Leads from a resource to its packed file. The folder ends in "/".
    void targetFileNameFromDirAndFile(std::string& folder, std::string& file) const;
    bool needDecode(const std::string& fullPath) const;
    void rc4_crypt(std::string& bytes) const;

    /// Deciphered files by their full paths, while the cache is on.
    void saveDataToCache(const std::string& path, const std::string& bytes);
    std::optional<std::string> getDataFromCache(const std::string& path) const;
    void clearDataCache();

    /// Asks the host for the application's name, which is the cipher's key.
    void setupPackName();
    /// Finds the index of the packed form and reads it.
    void setupConfFileRoot();
    /// Makes plain copies of the recordings, which are played from files.
    void checkDecodeMusicFiles() const;
    /// Writes a plain copy of one packed file.
    void decSingleFile(const std::string& packedName, const std::string& target) const;

private:
    std::string musicFileOf(const json::Value& entry) const;
    void installHooks();

    const bool _cacheEnabled;
    bool _hunXiao = false;
    std::string _packRoot, _mainDataPath, _efxDir, _packageName;
    json::Value _index;
    mutable std::mutex _cacheMutex;
    std::map<std::string, std::string> _dataCache;
};
