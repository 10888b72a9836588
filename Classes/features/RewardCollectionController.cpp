#include "features/RewardCollectionController.h"

#include "engine/nodes/Node.h"
#include "features/RewardCollectionDelegateImpl.h"

RewardCollectionController* RewardCollectionController::getInstance() {
    if (!_instance) _instance = new RewardCollectionController;
    return _instance;
}

void RewardCollectionController::destoryInstance() {
    delete std::exchange(_instance, nullptr);
}

rc::RCModuleDirector* RewardCollectionController::_ensureDirector() {
    if (_director) return _director.get();
    _director = engine::RefPtr<rc::RCModuleDirector>::adopt(rc::RCModuleDirector::create());
    if (!_director) return nullptr;
    _director->init(RewardCollectionDelegateImpl::getInstance(), "GlobalConfig.json");
    _director->preloadRes();
    return _director.get();
}

void RewardCollectionController::setEntryNode(engine::Node* node) {
    if (node) RewardCollectionDelegateImpl::getInstance()->setEntryNode(node);
}

void RewardCollectionController::setPopupNode(engine::Node* node) {
    RewardCollectionDelegateImpl::getInstance()->setPopupLayerNode(node);
}

void RewardCollectionController::showRewardCollection() {
    auto* director = _ensureDirector();
    engine::Node* entry = RewardCollectionDelegateImpl::getInstance()->getEntryNode();
    if (!director || !entry) return;
    entry->setVisible(true);
    if (!std::exchange(_entryAdded, true)) director->addEntry(entry);
}

void RewardCollectionController::setCollectionCountByLevel(int level) {
    if (auto* director = _ensureDirector()) director->setCollectionCountByLevel(level, rc::RCLevelDifficulty::Normal);
}

void RewardCollectionController::setEntryInteractionEnabled(bool enabled) {
    if (auto* director = _ensureDirector()) director->setEntryInteractionEnabled(enabled);
}

void RewardCollectionController::reset() {
    _entryAdded = false;
    RewardCollectionDelegateImpl::getInstance()->clearCachedNodes();
}
