#pragma once

#include <memory>

#include "tidemere_utils/AccountModule/IAccountDelegate.h"
#include "tidemere_utils/AccountModule/controllers/HollixProgressSyncAdapter.h"
#include "tidemere_utils/AccountModule/views/AccountPageManager.h"

/// Leads one save at a time from the sign-in to the page that tells how it has ended.
class AccountController : public AccountViewListener, public HollixProgressSyncAdapterListener {
public:
    /// The caller owns it. Null when it can't be built.
    static AccountController* create();
    ~AccountController() override;

    void setDelegate(IAccountDelegate* delegate) { _delegate = delegate; }
    /// Of this phone; 0 without a delegate.
    int getLevelID() const { return _delegate ? _delegate->getLevelID() : 0; }

    bool isSaveProgressNeeded() const { return _model->isSaveProgressNeeded(); }
    /// Also while a conflict waits for its choice, and for good once a save was restored.
    bool isUnderWay() const;

    void setAutoSaveProgress(bool isAutomatic) { _model->setAutoSaveProgress(isAutomatic); }
    void setSCVParent(engine::Node* parent) { _pageManager->setSCVParent(parent); }
    /// Starts a save, or goes on with the one that is under way, in the mode and on the parent of now.
    void onSaveProgress();

    void onRemoteArchiveSelected() override { _model->setIsRemote(true); }
    void onLocalArchiveSelected() override { _model->setIsRemote(false); }
    void onArchiveChoiceConfirmed() override;
    void onRemoteLessConfirm() override {}
    void onLocalLessConfirm() override {}

    void onUploadSuccess() override;
    void onUploadFailed() override;
    void onUploadConflict(int remoteLevel, const std::string& remoteDate) override;
    void onDownloadSuccess(int progress) override;
    void onDownloadFailed() override;

private:
    enum class Phase { Idle, Waiting, Choosing, Restarting };
    /// What the information page is told.
    struct Ending {
        const char *text, *code;
    };
    static constexpr Ending NotSignedIn{"失败", "1"}, Saved{"成功", "1"}, NotSaved{"失败", "2"}, Restored{"成功", "2"},
        NotRestored{"失败", "3"};

    AccountController() = default;
    bool _init();

    void _checkLoginStatus();
    void _onAccountLogin();
    void _savingTrial();
    void _enableAutoSaveIfNeeded();
    void _end(Ending ending);

    IAccountDelegate* _delegate = nullptr;
    std::unique_ptr<AccountModel> _model;
    std::unique_ptr<AccountView> _view;
    std::unique_ptr<AccountPageManager> _pageManager;
    Phase _phase = Phase::Idle;
};
