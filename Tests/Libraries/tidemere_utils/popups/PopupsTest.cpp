#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/widgets/ScrollView.h"
#include "host/Table.h"
#include "tidemere_utils/NewSettingModule/InGamePause/InGamePauseSystem.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingView.h"

namespace {

using namespace engine;
using Switch = SettingSwitchButtonType;

/// The game behind both popups. It notes what it is told.
struct Shell : IInGamePauseDelegate, IOutGameSettingDelegate {
    void note(const std::string& call) { calls += (calls.empty() ? "" : ", ") + call; }
    void set(bool& which, const char* name, bool on) { note(name + std::string((which = on) ? " on" : " off")); }

    bool isVibrateButton() override { return hasExtras; }
    bool isBackToMainMenuButton() override { return hasExtras; }
    bool isSaveButton() override { return true; }
    bool getMusicEnable() override { return music; }
    bool getSoundEffectEnable() override { return sounds; }
    bool getVibrateEnable() override { return vibration; }
    void setMusicEnable(bool on) override { set(music, "music", on); }
    void setSoundEffectEnable(bool on) override { set(sounds, "sounds", on); }
    void setVibrateEnable(bool on) override { set(vibration, "vibration", on); }

    std::string getPauseBtnDrovikName() override { return "account/pause_button.drovik"; }
    std::string getPausePopupDrovikName() override { return "K3Q_关卡内设置_弹窗" + variant + ".drovik"; }
    std::string getSettingBtnDrovikName() override { return "K3Q_设置模块_按钮_设置.drovik"; }
    std::string getSettingPopupDrovikName() override { return "K3Q_新设置模块_弹窗_游戏设置" + variant + ".drovik"; }

    int getLevelID() override { return 4; }
    void onClickPauseButton() override { note("pause"); }
    void onResume() override { note("resume"); }
    void onSaveProgress() override { note("save"); }
    void restartLevel() override { note("restart"); }
    void exitLevel() override { note("exit"); }
    void backToMainMenu() override { note("home"); }

    std::string getCurrentLanguage() override { return language; }
    void setCurrentLanguage(const std::string& code) override {
        if (std::exchange(language, code) != code) note(code);
    }
    std::vector<std::string> getAvailableLanguages() override { return languages; }
    void onShowFeedback() override { note("feedback"); }
    void onShowPrivacy() override { note("privacy"); }
    std::string getShareText() override { return "text"; }
    std::string getShareUrl() override { return "link"; }
    void onOpenOfficialAccount(const std::string& name) override { note(name); }
    bool isInGuild() override { return true; }
    bool isCanChangeUserName() override { return true; }
    bool isChatOn() override { return true; }
    void onClickChangeName() override { note("name"); }
    void onClickChat() override { note("chat"); }
    void onClickLeaveTeam() override { note("leave"); }
    void onClickSearchTeam() override { note("search"); }

    bool music = true, sounds = false, vibration = true, hasExtras = true;
    std::string variant, language = "en", calls;
    std::vector<std::string> languages = {"en", "zh-Hans", "es", "ar", "pt", "fr", "ru", "ja", "de", "ko", "it"};
};

struct Case {
    const char *name, *calls;
    bool closes = false;
};

struct PopupsTest : tests::Stage {
    PopupsTest() {
        tests::useContent();
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
        host::table()->answer(host::NativeUtils, "shareText",
                              [this](std::string text) { shell.note("share " + text); });
        pause.setUp({&shell});
        pause.setNodes({scene(), scene(), nullptr});
        settings.delegate = &shell;
        settings.entranceParent = settings.popupParent = scene();
    }

    std::string calls() { return std::exchange(shell.calls, ""); }
    static bool sees(std::string_view name) { return Steps::find(name) && Steps::isShown(Steps::find(name)); }
    SettingView& view() { return dynamic_cast<SettingView&>(*scene()->getChildren().back()); }

    void open(auto& system) {
        system.show();
        seconds(0.5f);
    }

    /// Each in a popup that is open.
    void expect(auto& system, std::initializer_list<Case> cases, const std::function<void(const char*)>& act) {
        for (const Case& each : cases) {
            open(system);
            act(each.name);
            seconds(0.3f);
            EXPECT_EQ(calls(), each.calls) << each.name;
            EXPECT_EQ(scene()->getChildrenCount(), each.closes ? 0 : 1) << each.name;
        }
    }
    const std::function<void(const char*)> notify = [this](const char* name) {
        view().onNotifyDevelopment({.name = name});
    };
    const std::function<void(const char*)> touch = [this](const char* name) { *name ? tap(name) : tap({20, 1000}); };

    Shell shell;
    InGamePauseSystem pause;
    OutGameSettingSystem settings;
};

TEST_F(PopupsTest, ThePausePopupTellsTheGame) {
    expect(pause,
           {{"go", "resume", true},
            {"close", "resume", true},
            {"", "resume", true},
            {"title", ""},
            {"save", "save"},
            {"again", "restart", true},
            {"home", "home", true}},
           touch);
    expect(pause, {{"重玩按钮被点击", "restart", true}, {"退出游戏按钮被点击", "exit", true}, {"关闭", ""}}, notify);
    expect(pause,
           {{"关闭", "resume", true},
            {"保存进度", "save"},
            {"重新开始", "restart", true},
            {"退出游戏", "exit", true},
            {"返回主页", "home", true},
            {"继续游戏按钮被点击", ""}},
           [&](const char* name) { pause.onButtonClicked(name); });
    EXPECT_EQ(pause.getLevelID(), 4);
    EXPECT_EQ(takeComplaints(), std::vector<std::string>());
}

TEST_F(PopupsTest, TheSettingsPopupTellsTheGame) {
    expect(settings,
           {{"close", "", true},
            {"", "", true},
            {"save", "save"},
            {"share", "share text link"},
            {"feedback", "feedback"},
            {"privacy", "privacy"},
            {"friends", "Facebook"},
            {"pictures", "Instagram"},
            {"films", "Youtube"},
            {"news", "Twitter"},
            {"clips", "Tiktok"}},
           touch);
    expect(settings,
           {{"聊天按钮被点击", "chat"},
            {"搜寻公会按钮被点击", "search"},
            {"改名按钮被点击", "name"},
            {"弹窗关闭按钮被点击", ""},
            {"离开公会按钮被点击", "leave", true}},
           notify);
    expect(settings,
           {{"反馈", "feedback"},
            {"隐私政策", "privacy"},
            {"保存进度", "save"},
            {"分享好友", "share text link"},
            {"官方账号", ""},
            {"反馈按钮被点击", ""},
            {"关闭", "", true}},
           [&](const char* name) { settings.onButtonClicked(name); });
    EXPECT_EQ(takeComplaints(), std::vector<std::string>());
}

TEST_F(PopupsTest, SwitchesShowTheGamesStateAndSetIt) {
    const auto expectSwitches = [&](auto& system) {
        open(system);
        EXPECT_TRUE(sees("music/on") && !sees("sound/on") && sees("shake/on"));
        for (int round = 0; round < 2; ++round)
            for (const char* name : {"music", "sound", "shake"}) tap(name);
        EXPECT_EQ(calls(), "music off, sounds on, vibration off, music on, sounds off, vibration on");
        system.onSwitchChanged(Switch::SoundEffect);
        system.onSwitchChanged(Switch(3));
        system.onSwitchChanged(Switch(-1), true);
        tap("sound");
        EXPECT_EQ(calls(), "sounds on, sounds off");
        system.hide();
        frames(2);
        system.onSwitchChanged(Switch::Music);
        system.onSwitchChanged(Switch::Music, true);
        EXPECT_EQ(calls(), "music off, music on");
    };
    expectSwitches(pause);
    expectSwitches(settings);

    settings.initView();
    settings.onSwitchChanged(Switch::Music, false);
    settings.onClickChat();
    EXPECT_EQ(calls(), "music off, chat") << "No scene has asked for them yet.";
}

TEST_F(PopupsTest, ShowingOrHidingTwiceIsOnce) {
    const auto expectOnce = [&](auto& system) {
        system.show();
        system.show();
        EXPECT_EQ(scene()->getChildrenCount(), 1);
        system.hide();
        system.hide();
        open(system);
        EXPECT_EQ(scene()->getChildrenCount(), 1);
        tap("close");
        seconds(0.3f);
        EXPECT_EQ(scene()->getChildrenCount(), 0);
    };
    expectOnce(pause);
    expectOnce(settings);
}

TEST_F(PopupsTest, AViewThatIsAboutToLeaveCanBeOpenedAgain) {
    open(pause);
    view().hide();
    view().create({.popupDrovikName = shell.getPausePopupDrovikName()});
    seconds(0.5f);
    tap("go");
    seconds(0.3f);
    EXPECT_EQ(calls(), "resume");
    EXPECT_EQ(scene()->getChildrenCount(), 0);
}

TEST_F(PopupsTest, WhatTheGameLacksIsNotOffered) {
    shell.variant = "无储存";
    shell.hasExtras = false;
    open(pause);
    EXPECT_TRUE(sees("again") && !sees("save") && !sees("home") && sees("music") && !sees("shake"));
    tap("go");
    seconds(0.3f);
    open(settings);
    EXPECT_TRUE(!sees("save") && !sees("shake"));
    tap("wideShare");
    tap("music");
    EXPECT_EQ(calls(), "resume, share text link, music off");
    EXPECT_EQ(takeComplaints(), std::vector<std::string>());
}

TEST_F(PopupsTest, ALevelGoesOnWhenItsPopupIsMissing) {
    shell.variant = "lost";
    pause.show();
    EXPECT_EQ(calls(), "resume");
}

TEST_F(PopupsTest, TheModulesOwnButtonsOpenThem) {
    pause.showButton();
    pause.createButton();
    tap("pause");
    EXPECT_EQ(calls(), "pause");
    EXPECT_TRUE(pause.isOpen());
    pause.hide();
    pause.destoryPauseView();
    frames(2);
    EXPECT_EQ(scene()->getChildrenCount(), 0);

    settings.initSettingEntrance();
    settings.initSettingEntrance();
    scene()->getChildren().back()->setPosition(200, 200);
    tap("settings");
    EXPECT_TRUE(settings.isOpen());
    settings.destorySettingEntrance();
    EXPECT_EQ(scene()->getChildrenCount(), 1);
}

TEST_F(PopupsTest, ALanguageIsPickedByATapOnWhatCanBeSeen) {
    open(settings);
    tap("row");
    seconds(0.3f);
    EXPECT_TRUE(sees("en/tick") && !sees("de/tick"));
    tap("en/pill");
    EXPECT_EQ(Steps::find("upperFade")->getOpacity(), 0) << "Only what has been scrolled away fades.";
    drag("de/pill", {0, 60}, 1);
    seconds(1);
    EXPECT_EQ(Steps::find("upperFade")->getOpacity(), 255);
    EXPECT_TRUE(sees("fold"));
    tap("ja/pill");  // below the list
    EXPECT_EQ(calls(), "");
    seconds(0.2f);
    EXPECT_FALSE(sees("fold"));

    tap("row");
    seconds(0.3f);
    for (int i = 0; i < 3; ++i) drag("area", {0, 240});
    seconds(2);
    tap("zh-Hans/pill");
    EXPECT_EQ(calls(), "zh-Hans");
    text("current", "简体中文");
    seconds(0.2f);
    EXPECT_FALSE(sees("fold"));
}

TEST_F(PopupsTest, LanguagesStandInOneColumnAlsoBeyondTheLastAnchor) {
    shell.languages.insert(shell.languages.end(), {"zh-Hant", "zu", "nl"});
    open(settings);
    const auto* list = find<ScrollView>("languages");
    ASSERT_TRUE(list);
    std::string codes;
    float y = list->getContentSize().height + 113 / 2.f;
    for (const auto& button : list->getContainer()->getChildren()) {
        codes += button->getName() + " ";
        EXPECT_NEAR(button->getPositionY(), y -= 113, 1) << codes;
    }
    EXPECT_EQ(codes, "ar de en es fr it ja ko nl pt ru zh-Hans zh-Hant zu ");
    tap("row");
    text("nl/name", "English");
}

}  // namespace
