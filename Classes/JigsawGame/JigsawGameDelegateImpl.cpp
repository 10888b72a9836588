/*
 * Makes and deletes the one delegate, and drops its nodes when told to.
 */
#include "JigsawGame/JigsawGameDelegateImpl.h"

#include "config/VornABTest.h"
#include "features/RewardCollectionController.h"

JigsawGameDelegateImpl* JigsawGameDelegateImpl::getInstance() {
    if (!_instance) _instance = new JigsawGameDelegateImpl;
    return _instance;
}

void JigsawGameDelegateImpl::destoryInstance() {
    delete std::exchange(_instance, nullptr);
}

void JigsawGameDelegateImpl::release() {
    _showNode = _jigsawNode = _jigsawShowNode = _effectNode = _activeNode = nullptr;
}

// Does nothing unless the test group has the reward collection, so its controller isn't even asked
// for in other groups.
void JigsawGameDelegateImpl::setRewardCollectionEntryInteractionEnabledForJigsawFlow(bool enabled) {
    if (VornABTest::getInstance()->isEnableRewaedCollection())
        RewardCollectionController::getInstance()->setEntryInteractionEnabled(enabled);
}
