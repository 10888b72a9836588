#pragma once

#include "engine/files/Settings.h"
#include "reward_collection/RCTypes.h"

namespace rc {

/// Keeps what the album remembers in the stored settings.
class StorageService {
public:
    static StorageService* create() { return new StorageService; }
    void release() { delete this; }

    RCStorageData load() const {
        const auto& settings = engine::Settings::get();
        return {settings.getBool(ClickedKey), settings.getInt(CountKey)};
    }

    void save(const RCStorageData& data) const {
        auto& settings = engine::Settings::get();
        settings.set(ClickedKey, data.entryClicked);
        settings.set(CountKey, data.lastAcknowledgedCollectionCount);
        settings.flush();
    }

private:
    static constexpr char ClickedKey[] = "RewardCollection.EntryClicked";
    static constexpr char CountKey[] = "RewardCollection.LastAcknowledgedCollectionCount";
};

}  // namespace rc
