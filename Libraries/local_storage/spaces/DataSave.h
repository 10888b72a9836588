#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "base/Worker.h"
#include "local_storage/spaces/DataSaveSpace.h"
#include "local_storage/spaces/DataSyncConfig.h"

/// All storage spaces, and the payload that carries the player's progress to the cloud and back.
///
/// Spaces are synchronised, which means that they travel in the payload, or local ("insync" in the names means *not*
/// synchronised). Once this object stands, the engine's writable folder and stored settings lie in the default spaces.
/// All operations may come from any thread, and none waits for a zip but those that make or read one.
class DataSave {
public:
    /// Made on first use, in the folder that the engine calls writable then. Search paths must be set by that time.
    static DataSave* getInstance();

    /// Tests make their own, one at a time. `hostFolder` ends in "/".
    explicit DataSave(const std::string& hostFolder);
    virtual ~DataSave();

    /// The space of that name, opened on first use with the key of that call; an empty name is the default one.
    DataSaveSpace* SyncSpace(const std::string& name = "", const std::string& encryptionKey = "");
    DataSaveSpace* InsyncSpace(const std::string& name = "", const std::string& encryptionKey = "");
    std::string getSyncDir() const;

    // ---- The payload: a zip of everything synchronised

    /// A copy of this moment; false before the conversion of old data, or on failure.
    std::pair<bool, std::string> getSyncData();
    /// Unpacks a payload, which then waits for its commit, also across a restart. False when it isn't whole; nothing
    /// waits then.
    bool loadSyncData(const std::string& payload);
    bool hasWaitingSyncData();
    /// Throws the waiting payload away. True also when there is none.
    bool discardSyncData();
    /// Puts the waiting payload in the place of the progress. On the main thread. False when nothing waits or it
    /// failed; the progress is then as it was.
    bool commitSyncData();

    // ---- Data of an older installation, which lay in the host's folder itself

    void tryConvertOldData(const DataSyncConfig& config, bool force);
    bool isOldDataConverted() const { return _oldDataConverted; }

    /// Each writes one older setting to the default space where it belongs.
    bool convertKVInt(const std::string& key, int value);
    bool convertKVBool(const std::string& key, bool value);
    bool convertKVFloat(const std::string& key, float value);
    bool convertKVDouble(const std::string& key, double value);
    bool convertKVString(const std::string& key, const std::string& value);

    /// The settings that stay on the device.
    const std::unordered_set<std::string>& getInsyncKeys() const { return _insyncKeys; }

private:
    /// The spaces of one kind, and the names of all that were ever opened.
    struct Shelf {
        bool isSynchronised;
        std::unordered_map<std::string, std::unique_ptr<DataSaveSpace>> spaces;
        std::vector<std::string> names;

        DataSaveSpace& defaultSpace() const;
    };

    void _initializeDefaultSpaces();
    void readNames(Shelf& shelf);
    void addName(Shelf& shelf, const std::string& name);
    DataSaveSpace* _tryInitSpace(Shelf& shelf, const std::string& name, const std::string& encryptionKey);
    void installHooks();

    void repairPayload();
    bool copySyncDir(const std::filesystem::path& target);
    bool isProgressInPlace() const;
    void _startCleanDropedData();

    void _convertOldData(const DataSyncConfig& config);
    bool _convertOldFileData(const DataSyncConfig& config);
    /// Whether an older setting stays on the device.
    bool _checkOldKVNoNeedSync(const std::string& key) const;
    DataSaveSpace& spaceOfOldKey(const std::string& key);

    static constexpr char ConvertedKey[] = "old_data_converted";

    const std::string _hostFolder;
    base::Worker _worker;
    std::mutex _mutex;    ///< Spaces and folders. The worker is waited for before it is taken, never after.
    std::mutex _payload;  ///< One payload is made or read at a time. Taken before the others.
    Shelf _sync{true, {}, {}}, _local{false, {}, {}};
    std::atomic<bool> _oldDataConverted = false, _conversionStarted = false;
    std::unordered_set<std::string> _insyncKeys;
};
