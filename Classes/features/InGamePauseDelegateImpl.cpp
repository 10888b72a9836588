#include "features/InGamePauseDelegateImpl.h"

#include "config/VornABTest.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"
#include "puzzle/MetaGameController.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

void InGamePauseDelegateImpl::onResume() {
    if (resumeCallback) resumeCallback();
}

bool InGamePauseDelegateImpl::isSaveButton() {
    return VornABTest::getInstance()->isEnableSaveData();
}

std::string InGamePauseDelegateImpl::getPausePopupDrovikName() {
    return isSaveButton() ? "K3Q_关卡内设置_弹窗.drovik" : "K3Q_关卡内设置_弹窗无储存.drovik";
}

void InGamePauseDelegateImpl::onSaveProgress() {
    engine::Scene* scene = engine::Director::get().getRunningScene();
    AccountSystem* account = AccountSystem::getInstance();
    if (!scene || !account) return;
    MetaGameController::getInstance()->finishSaves();
    account->onSaveProgress(scene);
}

int InGamePauseDelegateImpl::getLevelID() {
    return MetaGameController::getInstance()->getLevelId();
}

void InGamePauseDelegateImpl::restartLevel() {
    MetaGameController::getInstance()->requestRestartLevel();
}

void InGamePauseDelegateImpl::exitLevel() {
    MetaGameController::getInstance()->requestAbortLevel();
}
