#pragma once

#include <memory>

#include "reward_collection/RCModuleDirector.h"

/// The album of finished boards, as the rest of the shell uses it.
class RewardCollectionController {
public:
    static RewardCollectionController* getInstance();
    static void destoryInstance();

    /// Where the album's button stands on the map.
    void setEntryNode(engine::Node* node);
    void setPopupNode(engine::Node* node);
    void showRewardCollection();
    void setCollectionCountByLevel(int level);
    void setEntryInteractionEnabled(bool enabled);
    /// The map goes: its nodes are forgotten.
    void reset();

private:
    /// Made on first need.
    rc::RCModuleDirector& _ensureDirector();

    static inline RewardCollectionController* _instance = nullptr;

    std::unique_ptr<rc::RCModuleDirector> _director;
    bool _entryAdded = false;
};
