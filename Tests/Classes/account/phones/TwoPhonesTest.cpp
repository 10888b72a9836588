#include "Classes/account/Account.h"
#include "base/Clock.h"
#include "base/SafeFile.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "deruvo/model/BoardModel.h"
#include "deruvo/model/IGameModel.h"
#include "engine/stage/Director.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "sound/VornWise.h"

namespace {

/// One player and two phones, with nothing but touches and time.
struct TwoPhonesTest : Account {
    void on(const std::string& phone, const std::function<void()>& story) {
        if (HasFailure()) return;
        takePhone(phone);
        start([&] {
            story();
            EXPECT_EQ(countLines("errorDes"), 0) << "a script made a mistake";
        });
    }
    /// For a later start.
    void remember(const std::string& name, const std::string& text) { base::replaceFile(folder() + "/" + name, text); }
    std::string recall(const std::string& name) { return base::readFile(folder() + "/" + name).value_or("?"); }

    static bool isStripInUse() {
        return Vellora::getBoardOf(Vellora::GameDirector::create()->getController()->getModel())->isSlotOccupied(0);
    }

    void aSignsInAndSaves() {
        openSettings();
        tap("card/music");
        tap("card/save");
        tapOnceThere("host_card/Not now");
        EXPECT_EQ(takeNotice(), "失败1");
        EXPECT_EQ(inCloud(), "nothing");

        saveAndSignIn();
        EXPECT_TRUE(seesLoadPage());
        EXPECT_EQ(takeNotice(), "成功1");
        EXPECT_EQ(inCloud(), "3, Trial saving data");
        remember("A's id", HollixFile::getInstance()->getRandomUUID());
    }

    void bRestores() {
        remember("B's id", HollixFile::getInstance()->getRandomUUID());
        openSettings();
        saveAndSignIn();
        EXPECT_EQ(conflict(), "2 against 3, cloud chosen");
        EXPECT_EQ(text("date"), "2026-03-04");
        tap("keep");
        ASSERT_TRUE(waitFor("notice"));
        const double told = base::clock::monotonicSeconds();
        EXPECT_EQ(takeNotice(), "成功2");
        tap("card/sound");
        EXPECT_FALSE(VornWise::getInstance()->isSFXEnable());
        tap("card/save");
        EXPECT_FALSE(seesLoadPage()) << "Nothing more starts in this run.";
        waitForTheEnd();
        EXPECT_NEAR(base::clock::monotonicSeconds() - told, 3, 0.1);
    }

    void waitForTheEnd() {
        for (int i = 0; i < 5 * 60 && !engine::Director::get().isEnding(); ++i) frames();
        EXPECT_EQ(countLines("restart with 500"), 1);
    }

    void bGoesOn() {
        ASSERT_TRUE(waitFor("play"));
        EXPECT_EQ(text("play/number"), "3");
        EXPECT_FALSE(VornWise::getInstance()->isBGMEnable());
        EXPECT_TRUE(VornWise::getInstance()->isSFXEnable());
        EXPECT_EQ(HollixFile::getInstance()->getRandomUUID(), recall("B's id"));
        EXPECT_NE(recall("A's id"), recall("B's id"));

        tapOnceThere("play");
        wait(1);
        playOn();
        tapOnceThere("next");
        for (int i = 0; i < 3 * 60; ++i, frames()) ASSERT_FALSE(seesLoadPage() || sees("notice") || sees("conflict"));
        EXPECT_EQ(inCloud(), "4, Trial saving data");
    }

    void aKeepsItsOwn() {
        tapOnceThere("play");
        tapOnceThere("pause");
        tapOnceThere("card/home");
        ASSERT_TRUE(waitFor("settings"));
        tap("settings");
        EXPECT_EQ(conflict(), "no conflict") << "Nobody has asked for it, so it waits.";
        tap("card/close");
        EXPECT_EQ(conflict(), "3 against 4, cloud chosen");
        EXPECT_FALSE(seesLoadPage());
        tap("saves/phone");
        EXPECT_EQ(conflict(), "3 against 4, phone chosen");
        tap("keep");
        tap("back");
        tap("keep");
        wait(1);
        EXPECT_EQ(inCloud(), "4, Trial saving data");
        tap("anyway");
        wait(1);
        EXPECT_FALSE(sees("conflict") || sees("notice"));
        EXPECT_EQ(inCloud(), "3, Force saving data");
    }

    void aSavesInsideALevel() {
        tap("play");
        wait(1);
        ASSERT_FALSE(isStripInUse());
        playOn(2);
        ASSERT_TRUE(isStripInUse());
        remember("gems", gems());
        tap("pause");
        tapOnceThere("card/save");
        EXPECT_EQ(takeNotice(), "成功1");
        EXPECT_TRUE(sees("card/go"));
    }

    void bTakesTheLesserSave() {
        openSettings();
        tap("card/save");
        EXPECT_EQ(conflict(), "4 against 3, phone chosen");
        tap("saves/cloud");
        tap("keep");
        tap("anyway");
        EXPECT_EQ(takeNotice(), "成功2");
        waitForTheEnd();
    }

    void bFindsTheLevelAsItWasLeft() {
        tapOnceThere("play");
        wait(1);
        EXPECT_TRUE(isStripInUse());
        EXPECT_EQ(gems(), recall("gems"));
    }
};

TEST_F(TwoPhonesTest, TheGameGoesFromOneToTheOtherAndBack) {
    beginAt(3);
    on("A", [this] { aSignsInAndSaves(); });
    takePhone("B");
    beginAt(2);
    on("B", [this] { bRestores(); });
    on("B", [this] { bGoesOn(); });
    on("A", [this] {
        aKeepsItsOwn();
        aSavesInsideALevel();
    });
    on("B", [this] { bTakesTheLesserSave(); });
    on("B", [this] { bFindsTheLevelAsItWasLeft(); });
}

}  // namespace
