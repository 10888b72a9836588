#include "Crossing.h"
#include "features/OutGameSettingDelegateImpl.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/OutGameSettingSystem.h"
#include "tidemere_utils/NewSettingModule/OutGameSetting/PlatformShareHelper.h"

namespace {

std::string chooserWith(const std::string& text) {
    return "createChooser(share game); startActivity(chooser {share game=android.intent.action.SEND text/plain "
           "{android.intent.extra.TEXT=" +
           text + "}})";
}

}  // namespace

TEST(ShareCrossing, TheActivityGetsAChooser) {
    crossing::expectCall(chooserWith("宝石 💎 https://gems.example"), [] {
        EXPECT_TRUE(PlatformShareHelper::shareWithSystemDialog("宝石 💎", "https://gems.example"));
    });

    OutGameSettingDelegateImpl game(nullptr);
    OutGameSettingSystem settings;
    settings.delegate = &game;
    game.setCurrentLanguage("en");
    settings.onShare();
    EXPECT_EQ(crossing::takeCalls(), chooserWith("I am sorting gems into pictures. Come and play too!"));
}
