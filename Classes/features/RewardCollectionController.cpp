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

rc::RCModuleDirector& RewardCollectionController::_ensureDirector() {
    if (_director) return *_director;
    _director.reset(rc::RCModuleDirector::create());
    _director->init(RewardCollectionDelegateImpl::getInstance(), "GlobalConfig.json");
    _director->preloadRes();
    return *_director;
}

void RewardCollectionController::setEntryNode(engine::Node* node) {
    if (node) RewardCollectionDelegateImpl::getInstance()->setEntryNode(node);
}

void RewardCollectionController::setPopupNode(engine::Node* node) {
    RewardCollectionDelegateImpl::getInstance()->setPopupLayerNode(node);
}

void RewardCollectionController::showRewardCollection() {
    rc::RCModuleDirector& director = _ensureDirector();
    engine::Node* entry = RewardCollectionDelegateImpl::getInstance()->getEntryNode();
    if (!entry) return;
    entry->setVisible(true);
    if (!std::exchange(_entryAdded, true)) director.addEntry(entry);
}

void RewardCollectionController::setCollectionCountByLevel(int level) {
    _ensureDirector().setCollectionCountByLevel(level, rc::RCLevelDifficulty::Normal);
}

void RewardCollectionController::setEntryInteractionEnabled(bool enabled) {
    _ensureDirector().setEntryInteractionEnabled(enabled);
}

void RewardCollectionController::reset() {
    _entryAdded = false;
    RewardCollectionDelegateImpl::getInstance()->clearCachedNodes();
}
