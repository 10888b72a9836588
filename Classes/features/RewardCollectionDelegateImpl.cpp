#include "features/RewardCollectionDelegateImpl.h"

#include "map/CtlMainView.h"
#include "puzzle/MetaGameController.h"
#include "system/WareloomSystem.h"

namespace {

constexpr int MostLevels = 5;

}  // namespace

RewardCollectionDelegateImpl* RewardCollectionDelegateImpl::getInstance() {
    static RewardCollectionDelegateImpl delegate;
    return &delegate;
}

engine::Node* RewardCollectionDelegateImpl::getPopupLayerNode() {
    if (_popupLayerNode) return _popupLayerNode;
    const CtlMainView* map = WL::mainView();
    return map ? map->getPopupNode() : nullptr;
}

std::vector<rc::RCLevelInfo> RewardCollectionDelegateImpl::getCompletedLevelInfos() const {
    std::vector<rc::RCLevelInfo> levels;
    const int last = std::min(WL::WareloomSystem::getInstance()->getUserData()->getLevel(), MostLevels);
    for (int level = 1; level <= last; ++level) {
        const int difficulty = MetaGameController::getInstance()->getLevelDifficulty(level);
        levels.push_back({level, rc::RCLevelDifficulty(difficulty)});
    }
    return levels;
}
