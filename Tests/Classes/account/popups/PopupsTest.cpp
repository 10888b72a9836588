#include "Classes/account/Account.h"
#include "base/Utf8.h"
#include "engine/stage/Director.h"
#include "engine/text/BitmapFont.h"
#include "engine/widgets/Control.h"
#include "host/Phone.h"
#include "puzzle/MetaGameController.h"
#include "sound/VornWise.h"
#include "text/LocalizedLabel.h"
#include "text/arabic/CArabicTransformer.h"
#include "tidemere_utils/AccountModule/views/AccountView.h"

using engine::Node;
using engine::Steps;
using testing::HasSubstr;

namespace {

/// Has no width. It keeps the place of the second of two Arabic letters that have become one.
constexpr char32_t Filler = 0xFEFF;

struct PopupsTest : Account {
    PopupsTest() { beginAt(3); }

    void pause() {
        tapOnceThere("pause");
        wait(0.5f);
    }
    void closeBy(const char* button) {
        *button ? tap(button) : tap({20, 1000});
        wait(0.3f);
        EXPECT_FALSE(sees("card")) << button;
    }
    std::string cardAfter(const char* button) {
        tap(button);
        wait(0.5f);
        const std::string words = text("host_card/title") + ": " + text("host_card/text");
        tap("host_card/OK");
        wait(0.5f);
        return words;
    }

    static engine::Rect inWorld(const Node& node) {
        return node.convertToWorldSpace(engine::Rect(engine::Vec2(), node.getContentSize()));
    }

    /// Every word below the node has its letters, and stays inside the button or the card on which it lies.
    static void expectWordsFit(const Node& node, engine::Rect room) {
        if (!node.isVisible()) return;
        if (dynamic_cast<const engine::Control*>(&node) || node.getName() == "title") room = roomOf(node);
        const auto* label = dynamic_cast<const LocalizedLabel*>(&node);
        if (label && !label->getBMFontFilePath().empty()) {
            const std::string& words = label->getString();
            engine::BitmapFont& font = *engine::BitmapFont::get(label->getBMFontFilePath());
            const std::u32string points = *base::toCodePoints(CArabicTransformer::TransformToString(words));
            for (const char32_t point : points)
                EXPECT_TRUE(point <= ' ' || point == Filler || font.getGlyph(point).valid)
                    << words << " lacks " << uint32_t(point);
            const engine::Rect box = inWorld(node);
            EXPECT_TRUE(box.minX() >= room.minX() && box.maxX() <= room.maxX()) << words << " is too wide";
            EXPECT_LE(label->getStringNumLines(), 3) << words;
        }
        for (const auto& child : node.getChildren()) expectWordsFit(*child, room);
    }
    /// A title has its ribbon, less the ends.
    static engine::Rect roomOf(const Node& node) {
        if (node.getName() != "title") return inWorld(node);
        const engine::Rect ribbon = inWorld(*node.getParent());
        return {ribbon.origin + engine::Vec2(70, 0), engine::Size(ribbon.size.width - 140, ribbon.size.height)};
    }
    static void expectWordsFit(const char* card) {
        const Node* node = Steps::find(card);
        ASSERT_TRUE(node) << card;
        expectWordsFit(*node, inWorld(*node));
    }

    void inEveryLanguage(const char* card) {
        wait(0.5f);
        for (const char* code : {"zh-Hans", "es", "ar", "pt", "fr", "ru", "ja", "de", "ko", "it", "en"}) {
            LocalizationMgrV2::getInstance().setCurrentLanguageCode(code);
            expectWordsFit(card);
        }
    }
};

TEST_F(PopupsTest, ThePausePopupLetsTheLevelGoOnOrLeavesIt) {
    start([this] {
        ASSERT_TRUE(waitFor("play"));
        MetaGameController::getInstance()->startMetaGame("限时关卡.json", 19);
        wait(1);
        playOn(1);
        for (const char* way : {"card/go", "card/close", ""}) {
            pause();
            const std::string left = text("left");
            wait(2);
            EXPECT_EQ(text("left"), left);
            closeBy(way);
            wait(1);
            EXPECT_LT(std::stoi(text("left")), std::stoi(left)) << way;
        }
        pause();
        closeBy("card/home");

        tapOnceThere("play");
        wait(1);
        const std::string fresh = gems();
        playOn(2);
        pause();
        closeBy("card/again");
        EXPECT_EQ(gems(), fresh);
        pause();
        closeBy("card/home");
        EXPECT_TRUE(sees("play"));
    });
}

TEST_F(PopupsTest, SwitchesAndTheLanguageCountAtOnceAndAfterARestart) {
    const auto expectOnlySoundsOn = [this] {
        const VornWise& sound = *VornWise::getInstance();
        wait(0.3f);
        EXPECT_TRUE(!sound.isBGMEnable() && sound.isSFXEnable() && !sound.isVibrateEnable());
        EXPECT_TRUE(!sees("card/music/on") && sees("card/sound/on") && !sees("card/shake/on"));
    };
    start([&] {
        openSettings();
        tap("card/music");
        EXPECT_FALSE(VornWise::getInstance()->isBGMEnable());
        tap("row");
        tapOnceThere("de/pill");
        EXPECT_EQ(text("card/title") + " " + text("current"), "Einstellungen Deutsch");
        closeBy("card/close");
        tap("play");
        pause();
        tap("card/shake");
        expectOnlySoundsOn();
    });
    start([&] {
        openSettings();
        expectOnlySoundsOn();
        EXPECT_EQ(text("card/title") + " " + text("current"), "Einstellungen Deutsch");
    });
}

TEST_F(PopupsTest, ButtonsOfTheSettingsReachTheHost) {
    start([this] {
        openSettings();
        EXPECT_THAT(cardAfter("feedback"), HasSubstr("Mail: To: feedback@gems.example\nSubject: Feedback"));
        EXPECT_THAT(cardAfter("share"), HasSubstr("Share: I am sorting gems"));
        EXPECT_THAT(cardAfter("films"), HasSubstr("https://films.gems.example/"));

        std::string tried;
        desktop::Phone::get().answer(host::NativeUtils, "openURL", [&](std::string link) {
            tried += link + " ";
            return false;
        });
        tap("news");
        EXPECT_EQ(tried, "https://news.gems.example/ gems-news://gems.example/ ");
    });
}

TEST_F(PopupsTest, NoLetterIsMissingAndNoTextLeavesItsButton) {
    start([this] {
        openSettings();
        tap("row");
        inEveryLanguage("card");
        tap({20, 1000});
        closeBy("card/close");
        tap("play");
        pause();
        inEveryLanguage("card");

        struct Ear : AccountViewListener {
            void onRemoteArchiveSelected() override {}
            void onLocalArchiveSelected() override {}
            void onArchiveChoiceConfirmed() override {}
            void onRemoteLessConfirm() override {}
            void onLocalLessConfirm() override {}
        } ear;
        AccountView pages;
        pages.setListener(&ear);
        for (const auto& [words, code] :
             {std::pair("成功", "1"), {"成功", "2"}, {"失败", "1"}, {"失败", "2"}, {"失败", "3"}}) {
            pages.showInfoPage(words, code);
            inEveryLanguage("notice");
        }
        for (const bool isCloudFurther : {true, false}) {
            pages.showConflictPage(isCloudFurther ? 9 : 1, 5, "2026-03-04", isCloudFurther);
            inEveryLanguage("conflict");
            tap(isCloudFurther ? "saves/phone" : "saves/cloud");
            tap("keep");
            inEveryLanguage("doubt");
        }
    });
}

}  // namespace
