#include "map/AppUIModController.h"

#include "map/CtlMainView.h"
#include "system/WareloomSystem.h"

namespace WL {

AppUIModController* AppUIModController::create() {
    return new (std::nothrow) AppUIModController;
}

void AppUIModController::refreshCoin() {
    if (CtlMainView* map = mainView()) map->refreshCoin();
}

void AppUIModController::refreshMeta() {
    if (CtlMainView* map = mainView()) map->refreshLvBtn();
}

}  // namespace WL
