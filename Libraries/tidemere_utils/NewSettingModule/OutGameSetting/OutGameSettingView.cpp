/*
 * Links the settings popup's scene with its system. _start() hands the scene its opening values;
 * the scene then names its nodes one by one, from which the language list is built, and asks for
 * the values of its parts. Later notifications are tried as a node, an official account, a switch
 * and a plain action, in that order. hide() drops all that was bound, so that the next opening
 * starts afresh.
 */
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingView.h"

#include "tidemere_utils/ModuleLog.h"
#include "tidemere_utils/NewSettingModule/NamedAction.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"

namespace {

using System = OutGameSettingSystem;

// hide() is inherited; a pointer to a base's method converts to one of System's, so it fits in the
// table.
constexpr tidemere::NamedAction<System> Notifications[] = {
    {"空白关闭按钮被点击了", &System::hide},           {"弹窗关闭按钮被点击了", &System::hide},
    {"保存进度按钮被点击", &System::onSaveProgress},   {"分享好友按钮", &System::onShare},
    {"反馈按钮被点击", &System::onShowFeedback},       {"隐私政策按钮被点击", &System::onShowPrivacy},
    {"聊天按钮被点击", &System::onClickChat},          {"搜寻公会按钮被点击", &System::onClickSearchTeam},
    {"离开公会按钮被点击", &System::onClickLeaveTeam}, {"改名按钮被点击", &System::onClickChangeName},
};

// Kept apart from the table above, whose actions take no argument: "twitter按钮被点击了" has to bring
// "Twitter" along.
constexpr struct {
    const char *notification, *account;
} Links[] = {
    {"facebook被点击了", "Facebook"},   {"instagram按钮被点击了", "Instagram"}, {"youtube按钮被点击了", "Youtube"},
    {"twitter按钮被点击了", "Twitter"}, {"tiktok按钮被点击了", "Tiktok"},
};

}  // namespace

OutGameSettingView* OutGameSettingView::create(OutGameSettingSystem* system) {
    return engine::create<OutGameSettingView>(&OutGameSettingView::init, system);
}

bool OutGameSettingView::init(OutGameSettingSystem* system) {
    _system = system;
    return true;
}

void OutGameSettingView::_start() {
    // Keyed by code, so a language that the game lists twice gets one button. A code without a
    // known name stays in, with an empty name.
    for (const std::string& code : _params.availableLanguages) _languageNames[code] = getLanguageValue(code);
    _selectedLanguage = _params.currentLanguage;
    _set("P-当前平台", "安卓");
    _set("P-当前语言", getLanguageValue(_selectedLanguage));
    _run("初始化");
}

void OutGameSettingView::hide() {
    SettingView::hide();
    // The buttons may live on until the scene has left, and their callbacks hold this view. The
    // list is emptied at the same time, so no pointer to them is kept.
    for (vornutils::QUQuiverLayer* button : std::exchange(_languageItems, {})) button->registerOnNotify(nullptr);
    _languageAnchors.clear();
    // Null makes _initLanguageSelector() build a new list at the next opening.
    _languageScrollView = nullptr;
    _displayArea = nullptr;
    _languageManager = nullptr;
}

void OutGameSettingView::updateGuildSwitch(bool isChatOn) {
    _set("P-公会聊天状态", isChatOn ? "开启" : "关闭");
    _run("更新公会");
}

// ---- What the scene tells and asks

void OutGameSettingView::onNotifyDevelopment(const vornutils::QuiverNotifyData& told) {
    tidemere::settingsLog.info("[{}] notify:{}, param:{}", told.name, told.param);
    if (!_system) return;
    if (told.name == "绑定节点") return _bind(told.param, told.node);
    for (const auto& link : Links)
        if (told.name == link.notification) return _system->onOpenOfficialAccount(link.account);
    _forwardSwitch(told.name, *_system);
    tidemere::dispatch(Notifications, told.name, *_system);
}

void OutGameSettingView::_bind(const std::string& name, engine::Node* node) {
    // Any other name with a node counts as an anchor. Their order of arrival is the order of the
    // buttons, since _placeOf() goes by index.
    if (name == "显示区域")
        _displayArea = node;
    else if (node)
        _languageAnchors.push_back(node);
    // This name starts the building, even without a node, so the scene has to tell the display
    // area and the other anchors first.
    if (name == "语言按钮定位点12") _initLanguageSelector();
}

void OutGameSettingView::onNotifyUpdateSubQuiverVariables(const drovik::UpdateSubQuiverVarsNotifyData& request) {
    if (_answerSwitches(request)) return _run("按钮状态");
    if (request.displayName != "语言设置" || !_system) return;
    // Stored first, because _tellLanguage() writes the current language into it.
    _languageManager = request.subManager;
    _tellLanguage();
}
