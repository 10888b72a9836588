#include "main_view/AppUIModController.h"

#include "main_view/CtlMainView.h"

namespace WL {

namespace {

CtlMainView* screen() {
    return static_cast<CtlMainView*>(MapView::current());
}

}  // namespace

AppUIModController* AppUIModController::create() {
    return new (std::nothrow) AppUIModController;
}

engine::Node* AppUIModController::getNode4MetaGame() {
    return screen() ? screen()->getLevelButton() : nullptr;
}

engine::Node* AppUIModController::getNode4CoinColl() {
    return screen() ? screen()->getCoinBar() : nullptr;
}

void AppUIModController::refreshCoin() {
    if (CtlMainView* map = screen()) map->refreshCoin();
}

void AppUIModController::refreshMeta() {
    if (CtlMainView* map = screen()) map->refreshLvBtn();
}

void AppUIModController::raiseUpCoinNode() {
    if (CtlMainView* map = screen()) map->raiseCoinBar();
}

void AppUIModController::restoreCoinNode() {
    if (CtlMainView* map = screen()) map->restoreCoinBar();
}

void AppUIModController::enableBtnMask() {
    if (CtlMainView* map = screen()) map->setMasked(true);
}

void AppUIModController::disableBtnMask() {
    if (CtlMainView* map = screen()) map->setMasked(false);
}

}  // namespace WL
