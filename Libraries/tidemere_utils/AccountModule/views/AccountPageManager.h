#pragma once

#include "tidemere_utils/AccountModule/models/AccountModel.h"
#include "tidemere_utils/AccountModule/views/AccountView.h"

/// Stands between controller and view, and keeps an automatic save out of the player's sight.
class AccountPageManager {
public:
    /// Neither is owned.
    AccountPageManager(const AccountModel* model, AccountView* view) : _model(model), _view(view) {}

    void setSCVParent(engine::Node* parent) { _view->setSCVParent(parent); }

    void showLoadPage() {
        if (!_model->isAutoSaveProgress()) _view->showLoadPage();
    }
    void hideLoadPage() { _view->hideLoadPage(); }

    /// Of an automatic save only a restore is told, since a restart follows.
    void showInfoPage(const std::string& text, const std::string& code) {
        if (!_model->isAutoSaveProgress() || (text == "成功" && code == "2")) _view->showInfoPage(text, code);
    }

    void showConflictPage(int remoteLevel, int localLevel, const std::string& remoteDate, bool isRemoteBigger) {
        _view->showConflictPage(remoteLevel, localLevel, remoteDate, isRemoteBigger);
    }

private:
    const AccountModel* _model;
    AccountView* _view;
};
