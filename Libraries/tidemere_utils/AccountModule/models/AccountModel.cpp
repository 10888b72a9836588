/*
 * Holds the sign-in and save state in memory. Only the switch for automatic saving is stored: the
 * constructor reads it and the setter writes it, so a later model finds it again.
 */
#include "tidemere_utils/AccountModule/models/AccountModel.h"

#include "engine/files/Settings.h"

namespace {

constexpr char SwitchKey[] = "AutoSaveProgressNeeded20251219";

}  // namespace

AccountModel* AccountModel::create() {
    return new (std::nothrow) AccountModel;
}

AccountModel::AccountModel() : _saveProgressNeeded(engine::Settings::get().getBool(SwitchKey)) {}

void AccountModel::setLoginCallback(LoginCallback callback) {
    _loginCallback = std::move(callback);
    _loginCallbackHandled = false;
}

void AccountModel::setIsSaveProgressNeeded(bool isNeeded) {
    _saveProgressNeeded = isNeeded;
    engine::Settings::get().set(SwitchKey, isNeeded);
}
