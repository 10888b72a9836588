/*
 * Keeps the list of finished levels beside the stored number of levels already seen, and derives
 * from the two whether something is new. Changes follow one order: adjust the data, refresh the
 * flag, then publish, so listeners get the final state.
 */
#include "reward_collection/model/RCCollectionModel.h"

#include <algorithm>

namespace rc {

void RCCollectionModel::init(const RCSkinConfigData* skin, const RCStorageData& data, StorageCallback callback) {
    _skinConfig = skin;
    _storageData = data;
    _storageChangedCallback = std::move(callback);
    _refreshHasNewCollectionFlag();
    _publishEntryState();
}

void RCCollectionModel::setCompletedLevels(const std::vector<RCLevelInfo>& levels) {
    _completedLevels = levels;
    _refreshHasNewCollectionFlag();
    _publishCompletedLevels();
    _publishEntryState();
}

void RCCollectionModel::setCollectionCountByLevel(int level, RCLevelDifficulty difficulty) {
    // Level 4 means that 1 to 3 are finished; 1 or less empties the album.
    const int last = std::clamp(level, 1, MostLevels) - 1;
    const std::vector<RCLevelInfo> known = std::exchange(_completedLevels, {});
    for (int each = 1; each <= last; ++each) _completedLevels.push_back({each, difficulty});
    // Levels already known keep their difficulty, and those beyond the last are dropped. Level n
    // sits at index n - 1.
    for (const RCLevelInfo& info : known)
        if (info.level >= 1 && info.level <= last) _completedLevels[size_t(info.level - 1)] = info;

    // If 5 levels were seen but only 3 remain, the number falls to 3 and is saved. Otherwise later
    // levels would not count as new.
    _clampLastAcknowledgedToCompletedCount();
    _migrateLegacyAcknowledgedCountsIfNeeded();
    _refreshHasNewCollectionFlag();
    _publishCompletedLevels();
    _publishEntryState();
}

void RCCollectionModel::markEntryClicked() {
    _storageData.entryClicked = true;
    _hasNewCollection = false;
    acknowledgeAll();
    _publishEntryState();
}

void RCCollectionModel::acknowledgeAll() {
    _storageData.lastAcknowledgedCollectionCount = count();
    if (_storageChangedCallback) _storageChangedCallback(_storageData);
}

void RCCollectionModel::_clampLastAcknowledgedToCompletedCount() {
    if (_storageData.lastAcknowledgedCollectionCount > count()) acknowledgeAll();
}

/// Old installations stored only that the album was opened.
void RCCollectionModel::_migrateLegacyAcknowledgedCountsIfNeeded() {
    if (_storageData.entryClicked && _storageData.lastAcknowledgedCollectionCount <= 0) acknowledgeAll();
}

}  // namespace rc
