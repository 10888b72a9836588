#include "hollix_sdk/HolliXClass/gateway/ServerSendController.h"

#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/CoreHooks.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace {

constexpr int SecondsPerDay = 86400;

}  // namespace

ServerSendController* ServerSendController::getInstance() {
    static auto* controller = new ServerSendController;
    return controller;
}

ServerSendController::ServerSendController()
    : _firstLaunchDay(HollixFile::getInstance()->getFirstLaunchSec() / SecondsPerDay) {}

bool ServerSendController::isSendCheckOk(SERVER_TYPE type) const {
    const int last = _lastSendTime.contains(type) ? _lastSendTime.at(type) : 0;
    return isSendCheckOk(last, 0, _firstLaunchDay, int(HollixTool::getCurTimeSec()));
}

bool ServerSendController::isSendCheckOk(int lastSendTime, int, int firstLaunchDay, int now) const {
    if (lastSendTime == 0 || lastSendTime > now) return true;
    const int day = now / SecondsPerDay - firstLaunchDay, since = now - lastSendTime;
    if (day > 5) return since >= 600;
    if (day > 2) return since >= 300;
    return day >= 0;
}

void ServerSendController::onSendSuccess(SERVER_TYPE type) {
    _lastSendTime[type] = int(HollixTool::getCurTimeSec());
}

void ServerSendController::resetAllOnPause() {
    if (!hollix::coreHooks.isAdShowing()) _lastSendTime.clear();
}
