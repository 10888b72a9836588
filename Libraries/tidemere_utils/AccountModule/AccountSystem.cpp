/*
 * Passes the game's save requests to the one controller it owns, and keeps in static fields the
 * current instance and whether this launch's commit has failed. commitRestoredSave needs no
 * instance and sets the flag that showFailedRestore uses up later. Both kinds of save set the mode
 * and the parent before they call the controller, which reads them on the way.
 */
#include "tidemere_utils/AccountModule/AccountSystem.h"

#include "tidemere_utils/AccountModule/controllers/AccountController.h"
#include "tidemere_utils/AccountModule/services/ProgressSyncService.h"
#include "tidemere_utils/ModuleLog.h"

using tidemere::accountLog;

/// The restored settings may have been packed before automatic saving went on.
void AccountSystem::commitRestoredSave() {
    // A temporary model will do, since its setter writes the switch through to the settings.
    _hasRestoreFailed =
        !ProgressSyncService::commitWaitingDownload([] { AccountModel().setIsSaveProgressNeeded(true); });
    if (_hasRestoreFailed) accountLog.warn("[{}] 存档提交失败");
}

AccountSystem::AccountSystem() : _controller(AccountController::create()) {}

AccountSystem* AccountSystem::create() {
    std::unique_ptr<AccountSystem> system(new AccountSystem);
    // The caller gets the ownership; _instance only points there. If the controller is missing,
    // _instance stays as it was.
    if (system->_controller) return _instance = system.release();
    accountLog.error("[{}] AccountSystem::create 失败，控制器初始化失败");
    return nullptr;
}

AccountSystem::~AccountSystem() {
    // An older system that is deleted after a newer one was created must not clear the newer one's
    // pointer.
    if (_instance == this) _instance = nullptr;
}

void AccountSystem::setDelegate(IAccountDelegate* delegate) {
    _controller->setDelegate(delegate);
}

void AccountSystem::showFailedRestore(engine::Node* parent) {
    if (!std::exchange(_hasRestoreFailed, false)) return;
    _controller->setSCVParent(parent);
    _controller->onDownloadFailed();
}

void AccountSystem::onSaveProgress(engine::Node* parent) {
    _controller->setAutoSaveProgress(false);
    _controller->setSCVParent(parent);
    accountLog.info("[{}] 手动存档 拉起");
    _controller->onSaveProgress();
}

void AccountSystem::onAutoSaveProgress(engine::Node* parent) {
    // Checked before the mode is set, or an automatic request would hide the pages of a manual
    // save that is under way.
    if (!_controller->isSaveProgressNeeded() || _controller->isUnderWay()) return;
    accountLog.info("[{}] 自动存档拉起");
    _controller->setAutoSaveProgress(true);
    _controller->setSCVParent(parent);
    _controller->onSaveProgress();
}
