#pragma once

#include "reward_collection/RCTypes.h"
#include "reward_collection/model/RCObservable.h"

namespace rc {

struct RCEntryStateChangedEvent {
    bool hasNewCollection = false, entryClicked = false;
};

struct RCCollectedLevelsChangedEvent {
    std::vector<RCLevelInfo> levels;
};

/// Which levels are in the album, and how many of them the player has seen there. Each change is published: first the
/// levels, then the state of the entry.
class RCCollectionModel : public RCObservable {
public:
    using StorageCallback = std::function<void(const RCStorageData&)>;

    static RCCollectionModel* create() { return new RCCollectionModel; }
    void release() { delete this; }
    /// The skins aren't owned. The callback hears of each change of the stored data.
    void init(const RCSkinConfigData* skin, const RCStorageData& data, StorageCallback callback);

    /// As they are; nothing is saved.
    void setCompletedLevels(const std::vector<RCLevelInfo>& levels);
    /// Far above what anybody plays: a damaged save may name any level.
    static constexpr int MostLevels = 100'000;

    /// The album holds exactly the levels below this one. Those that are new to it get the difficulty.
    void setCollectionCountByLevel(int level, RCLevelDifficulty difficulty);
    /// All that is in the album has been seen.
    void markEntryClicked();

    const RCSkinConfigData* getSkinConfig() const { return _skinConfig; }
    const std::vector<RCLevelInfo>& getCompletedLevels() const { return _completedLevels; }
    bool hasNewCollection() const { return _hasNewCollection; }

private:
    int count() const { return int(_completedLevels.size()); }
    void acknowledgeAll();
    void _refreshHasNewCollectionFlag() { _hasNewCollection = _storageData.lastAcknowledgedCollectionCount < count(); }
    void _clampLastAcknowledgedToCompletedCount();
    void _migrateLegacyAcknowledgedCountsIfNeeded();
    void _publishEntryState() const {
        publishEvent(RCEntryStateChangedEvent{_hasNewCollection, _storageData.entryClicked});
    }
    void _publishCompletedLevels() const { publishEvent(RCCollectedLevelsChangedEvent{_completedLevels}); }

    const RCSkinConfigData* _skinConfig = nullptr;
    RCStorageData _storageData;
    bool _hasNewCollection = false;
    std::vector<RCLevelInfo> _completedLevels;
    StorageCallback _storageChangedCallback;
};

}  // namespace rc
