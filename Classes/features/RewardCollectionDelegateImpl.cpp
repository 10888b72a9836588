#include "features/RewardCollectionDelegateImpl.h"

#include "map/MapView.h"
#include "player/Player.h"
#include "puzzle/MetaGameController.h"

namespace {

constexpr int MostLevels = 5;

}  // namespace

RewardCollectionDelegateImpl* RewardCollectionDelegateImpl::getInstance() {
    static RewardCollectionDelegateImpl delegate;
    return &delegate;
}

engine::Node* RewardCollectionDelegateImpl::getPopupLayerNode() {
    if (_popupLayerNode) return _popupLayerNode;
    const MapView* map = MapView::current();
    return map ? map->getPopupNode() : nullptr;
}

std::vector<rc::RCLevelInfo> RewardCollectionDelegateImpl::getCompletedLevelInfos() const {
    std::vector<rc::RCLevelInfo> levels;
    const int last = std::min(WL::currentPlayer->getLevel(), MostLevels);
    for (int level = 1; level <= last; ++level) {
        const int difficulty = MetaGameController::getInstance()->getLevelDifficulty(level);
        levels.push_back({level, rc::RCLevelDifficulty(difficulty)});
    }
    return levels;
}
