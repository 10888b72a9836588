#include "features/OutGameSettingDelegateImpl.h"

#include <strings.h>

#include "config/GameConf.h"
#include "config/VornABTest.h"
#include "engine/files/Settings.h"
#include "engine/stage/Application.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "text/LocalizationMgr.h"
#include "tidemere_utils/AccountModule/AccountSystem.h"

std::string OutGameSettingDelegateImpl::getSettingPopupDrovikName() {
    return VornABTest::getInstance()->isEnableSaveData() ? "K3Q_新设置模块_弹窗_游戏设置.drovik"
                                                         : "K3Q_新设置模块_弹窗_游戏设置无储存.drovik";
}

// ---- Languages

std::string OutGameSettingDelegateImpl::getCurrentLanguage() {
    return LocalizationMgrV2::getInstance().getCurrentLanguageCode();
}

void OutGameSettingDelegateImpl::setCurrentLanguage(const std::string& code) {
    LocalizationMgrV2::getInstance().setCurrentLanguageCode(code);
    engine::Settings::get().set("user_language", code);
}

std::vector<std::string> OutGameSettingDelegateImpl::getAvailableLanguages() {
    return {"en", "zh-Hans", "es", "ar", "pt", "fr", "ru", "ja", "de", "ko", "it"};
}

// ---- Buttons

void OutGameSettingDelegateImpl::onShowFeedback() {
    HollixPlatform::sendMail(GameConf::getInstance()->getFeedbackMail(), "Feedback", "Please input your feedback:\n");
}

void OutGameSettingDelegateImpl::onShowPrivacy() {
    HollixSdk::getInstance()->showGDPRPrivacySettings();
}

void OutGameSettingDelegateImpl::onSaveProgress() {
    AccountSystem* account = AccountSystem::getInstance();
    if (_parentNode && account) account->onSaveProgress(_parentNode.get());
}

std::string OutGameSettingDelegateImpl::getShareText() {
    return LocalizationMgrV2::getInstance().getString("key26_与朋友分享弹窗文本", "K3Q_新设置模块_多语言文件.lan");
}

void OutGameSettingDelegateImpl::onOpenOfficialAccount(const std::string& name) {
    const auto open = [](const std::string& link) { return !link.empty() && engine::Application::openURL(link); };
    const GameConf& settings = *GameConf::getInstance();
    for (const char* account : {"facebook", "twitter", "instagram", "youtube", "tiktok"})
        if (strcasecmp(account, name.c_str()) == 0 && !open(settings.getWebLink(account)))
            open(settings.getAppLink(account));
}
