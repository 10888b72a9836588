/*
 * Leads a save through the states in _phase. onSaveProgress checks the sign-in, signs the player
 * in where needed and tries an upload; the adapter then reports success, failure or a conflict. A
 * conflict waits for a choice, which starts either a forced upload or a download. Endings go
 * through _end back to Idle, but a good download moves on to Restarting, where no new save can
 * start.
 */
#include "tidemere_utils/AccountModule/controllers/AccountController.h"

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/progress_sync/ProgressSyncManager.h"
#include "tidemere_utils/AccountModule/services/ProgressSyncService.h"
#include "tidemere_utils/AccountModule/services/ThirdPartyLoginService.h"
#include "tidemere_utils/ModuleLog.h"

using engine::Scheduler;
using HollixSDK::ProgressSyncManager;
using tidemere::accountLog;

namespace {

constexpr char AdapterKey[] = "HollixProgressSyncAdapter";
constexpr char CheckJob[] = "ThirdPartyLoginCheckTimeout", RestartJob[] = "ProgressSyncRestartGame";
constexpr char ConflictJob[] = "ShowConflictWhenFree";
constexpr float ConflictPause = 0.2f;
/// Time to read why.
constexpr float RestartDelay = 3;

}  // namespace

AccountController* AccountController::create() {
    std::unique_ptr<AccountController> controller(new AccountController);
    if (controller->_init()) return controller.release();
    accountLog.error("[{}] 账户创建/初始化失败 AccountController::create failed");
    return nullptr;
}

bool AccountController::_init() {
    _model.reset(AccountModel::create());
    _view.reset(AccountView::create());
    if (!_model || !_view) return false;
    _view->setListener(this);
    _pageManager = std::make_unique<AccountPageManager>(_model.get(), _view.get());
    auto adapter = std::make_unique<HollixProgressSyncAdapter>();
    adapter->setListener(this);
    // The manager takes over the adapter, which keeps a raw pointer to this controller. That is
    // why the destructor removes it under the same key.
    ProgressSyncManager::getInstance()->registerProgressSyncDelegate(AdapterKey, std::move(adapter));
    return true;
}

AccountController::~AccountController() {
    ProgressSyncManager::getInstance()->removeProgressSyncDelegate(AdapterKey);
    // The sign-in's time-out job is filed under the model's address and its callbacks use the
    // model, so this has to run while _model is alive. Members are destroyed only after this body.
    ThirdPartyLoginService::cancel(_model.get());
    Scheduler::get().unscheduleAll(this);
}

/// A conflict page may have gone with its scene, without a choice.
bool AccountController::isUnderWay() const {
    // In that case the phase is still Choosing, yet the answer is false, so that the next
    // automatic save can start and bring the conflict up again.
    return _phase == Phase::Choosing ? _view->hasConflictPage() : _phase != Phase::Idle;
}

void AccountController::onSaveProgress() {
    if (_phase == Phase::Restarting) return;
    _pageManager->showLoadPage();
    // A second request during a transfer starts nothing new. The caller has already changed mode
    // and parent, so a manual request makes a silent automatic save visible from here on.
    if (_phase == Phase::Waiting) return;
    _view->closeConflictPage();  // on a screen that the player has left; the cloud will bring it again
    // Set before the check begins, so that an ending reported during the call is not overwritten
    // with Waiting.
    _phase = Phase::Waiting;
    _checkLoginStatus();
}

void AccountController::_end(Ending ending) {
    _phase = Phase::Idle;
    // Does nothing when no load page is up, so automatic saves can end here as well.
    _pageManager->hideLoadPage();
    _pageManager->showInfoPage(ending.text, ending.code);
}

// ---- Signing in

void AccountController::_checkLoginStatus() {
    const auto onTimeOut = [this](float) {
        accountLog.warn("[{}] 登录失败");
        _end(NotSignedIn);
    };
    const auto onAnswer = [this](bool isSignedIn) {
        // The time-out job doubles as the mark of an open question. Once it has fired or an
        // earlier answer has removed it, a further answer is dropped and can't start a second
        // upload.
        if (!Scheduler::get().isScheduled(this, CheckJob)) return;
        Scheduler::get().unschedule(this, CheckJob);
        accountLog.info(isSignedIn ? "[{}] 登录状态有效" : "[{}] 未登录，显示登录界面");
        _model->setLoginStatus(isSignedIn);
        isSignedIn ? _savingTrial() : _onAccountLogin();
    };
    ThirdPartyLoginService::setThirdPartyPlatform(_model.get());
    // Has to be scheduled before the question is asked: an answer that came at once would find no
    // job and be ignored.
    Scheduler::get().scheduleOnce(onTimeOut, this, CheckJob, ThirdPartyLoginService::Patience);
    ThirdPartyLoginService::checkLoginStatus(_model->getThirdPartyPlatform(), onAnswer);
}

void AccountController::_onAccountLogin() {
    accountLog.info("[{}] 进入登录流程");
    if (_model->getLoginStatus()) return;
    if (_model->getThirdPartyPlatform() == AccountModel::NoPlatform) {
        accountLog.warn("[{}] 平台为空，无法登录");
        return _end(NotSignedIn);
    }
    const auto onResult = [this](const HollixSDK::ThirdPartyLogInResult& result) {
        result.success ? accountLog.info("[{}] 登录成功") : accountLog.warn("[{}] 登录失败");
        result.success ? _savingTrial() : _end(NotSignedIn);
    };
    // The service has its own time-out and calls onResult once, so no job of this class is needed
    // for the sign-in.
    ThirdPartyLoginService::tryLogin(_model.get(), _model->getThirdPartyPlatform(), onResult);
}

// ---- Saving

void AccountController::_savingTrial() {
    if (ProgressSyncService::saveDataTrial(getLevelID())) return;
    accountLog.warn("[{}] 进度同步未能开始");
    // A refused start brings no report from the adapter. Without this call the phase would stay
    // Waiting and block later saves.
    onUploadFailed();
}

void AccountController::onUploadSuccess() {
    _enableAutoSaveIfNeeded();
    _end(Saved);
}

void AccountController::onUploadFailed() {
    _end(NotSaved);
}

void AccountController::_enableAutoSaveIfNeeded() {
    // Saves writing the setting again after each upload.
    if (_model->isSaveProgressNeeded()) return;
    _model->setIsSaveProgressNeeded(true);
    accountLog.info("[{}] 自动存档开启了");
}

// ---- A conflict

void AccountController::onUploadConflict(int remoteLevel, const std::string& remoteDate) {
    // An automatic save asks again every 0.2 seconds until the screen is free, and the phase stays
    // Waiting meanwhile. If the player starts a manual save in that time, the mode changes and the
    // next round shows the page at once.
    if (_model->isAutoSaveProgress() && _delegate && !_delegate->isScreenFree()) {
        const auto again = [=, this](float) { onUploadConflict(remoteLevel, remoteDate); };
        return Scheduler::get().scheduleOnce(again, this, ConflictJob, ConflictPause);
    }
    // Read only now, since the player may have got further while the conflict was waiting.
    const int localLevel = getLevelID();
    const bool isRemoteBigger = ProgressSyncService::isRemoteLevelBigger(remoteLevel, localLevel);
    // Preselects the save with the higher level: cloud 12 against local 9 picks the cloud, while 9
    // against 9 picks this phone, as the comparison is strict.
    _model->setIsRemote(isRemoteBigger);
    _phase = Phase::Choosing;
    _pageManager->showConflictPage(remoteLevel, localLevel, remoteDate, isRemoteBigger);
    // Without a page no choice can ever arrive, so the save ends here as failed.
    if (!_view->hasConflictPage()) onUploadFailed();
}

void AccountController::onArchiveChoiceConfirmed() {
    // The first confirmation moves the phase to Waiting, so a second tap can't start another
    // transfer.
    if (_phase != Phase::Choosing) return;
    _phase = Phase::Waiting;
    _enableAutoSaveIfNeeded();
    if (ProgressSyncService::syncByChoice(_model->getIsRemote(), getLevelID())) return;
    accountLog.warn("[{}] 进度同步未能开始");
    _model->getIsRemote() ? onDownloadFailed() : onUploadFailed();
}

void AccountController::onDownloadSuccess(int) {
    // _end sets the phase to Idle, so Restarting must come after it; the other way round, a new
    // save could start before the restart.
    _end(Restored);
    _phase = Phase::Restarting;
    Scheduler::get().scheduleOnce([](float) { HollixPlatform::restartApplication(500); }, this, RestartJob,
                                  RestartDelay);
}

void AccountController::onDownloadFailed() {
    _end(NotRestored);
}
