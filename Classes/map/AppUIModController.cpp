#include "map/AppUIModController.h"

#include "map/CtlMainView.h"
#include "system/WareloomSystem.h"

namespace WL {

AppUIModController* AppUIModController::create() {
    return new (std::nothrow) AppUIModController;
}

engine::Node* AppUIModController::getNode4MetaGame() {
    return mainView() ? mainView()->getLevelButton() : nullptr;
}

engine::Node* AppUIModController::getNode4CoinColl() {
    return mainView() ? mainView()->getCoinBar() : nullptr;
}

void AppUIModController::refreshCoin() {
    if (CtlMainView* map = mainView()) map->refreshCoin();
}

void AppUIModController::refreshMeta() {
    if (CtlMainView* map = mainView()) map->refreshLvBtn();
}

void AppUIModController::raiseUpCoinNode() {
    if (CtlMainView* map = mainView()) map->raiseCoinBar();
}

void AppUIModController::restoreCoinNode() {
    if (CtlMainView* map = mainView()) map->restoreCoinBar();
}

void AppUIModController::enableBtnMask() {
    if (CtlMainView* map = mainView()) map->setMasked(true);
}

void AppUIModController::disableBtnMask() {
    if (CtlMainView* map = mainView()) map->setMasked(false);
}

}  // namespace WL
