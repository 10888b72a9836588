#pragma once

#include "reward_collection/RCModuleDirector.h"

/// Lends the album its places on the map, and tells it which boards are finished.
class RewardCollectionDelegateImpl : public rc::RCModuleDelegate {
public:
    static RewardCollectionDelegateImpl* getInstance();

    engine::Node* getPopupLayerNode() override;
    std::vector<rc::RCLevelInfo> getCompletedLevelInfos() const override;
    void onStorageDataChanged(const rc::RCStorageData&) override {}

    void setEntryNode(engine::Node* node) { _entryNode = node; }
    engine::Node* getEntryNode() const { return _entryNode; }
    void setPopupLayerNode(engine::Node* node) { _popupLayerNode = node; }
    void clearCachedNodes() { _entryNode = _popupLayerNode = nullptr; }

private:
    engine::Node* _entryNode = nullptr;
    engine::Node* _popupLayerNode = nullptr;
};
