#pragma once

#include <string>
#include <vector>

#include "engine/values/Ref.h"

namespace engine {
class Node;
}

namespace rc {

enum class RCLevelDifficulty { Normal = 0, Hard = 1, SuperHard = 2 };

struct RCLevelInfo {
    int level = 0;
    RCLevelDifficulty difficulty = RCLevelDifficulty::Normal;
};

struct RCStorageData {
    bool entryClicked = false;
    int lastAcknowledgedCollectionCount = 0;
};

/// What the album asks the game, and tells it.
class RCModuleDelegate {
public:
    virtual ~RCModuleDelegate() = default;

    virtual engine::Node* getPopupLayerNode() = 0;
    virtual std::vector<RCLevelInfo> getCompletedLevelInfos() const = 0;
    virtual void onStorageDataChanged(const RCStorageData& data) = 0;
};

/// The album's one door. None stands for a game without it.
class RCModuleDirector : public engine::Ref {
public:
    static RCModuleDirector* create() { return nullptr; }

    /// The delegate isn't owned.
    void init(RCModuleDelegate* delegate, const std::string& configFile) {}
    void preloadRes() {}
    void addEntry(engine::Node* node) {}
    void setCollectionCountByLevel(int level, RCLevelDifficulty difficulty) {}
    void setEntryInteractionEnabled(bool enabled) {}
};

}  // namespace rc
