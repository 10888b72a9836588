// What the competitions do with files that are missing or can't work, at the edges of their time, and to memory.
#include <fstream>

#include "Competitions.h"
#include "Support/Game/Living.h"

class CompetitionFaults : public Competitions {
protected:
    /// Opens the event with a file in which these scenes have names that lead nowhere.
    void enterWithout(const std::string& event, std::initializer_list<const char*> scenes) {
        std::string file;
        std::getline(std::ifstream(engine::builtAssetsFolder() + "/bin/" + event + ".json"), file, '\0');
        for (const char* scene : scenes) file.insert(file.find(scene), "gone/");
        setAsset(event + ".json", file);
        enter(event);
    }
    void expectNothingLeftByItsPage() {
        size_t objects = 0;
        for (int page = 1; page <= 5; ++page) {
            openPage();
            press("close");
            waitForMap();
            wait(1);
            if (page == 2) objects = lastingObjects();
        }
        EXPECT_LE(lastingObjects(), objects);
    }
};

TEST_F(CompetitionFaults, AFileThatCannotWorkIsRefusedByItsKey) {
    setAsset("lava_treasure.json", R"({"global": {"name": "lava_treasure", "stages": "8"}})");
    setAsset("space_mission.json", R"({"global": {"name": "space_mission", "playersCnt": "3", "stages": "1"},
                                       "stages": {"1": {"playersCnt": "2", "progTotal": "3"}}})");
    leaveOut({"darts_trail.json"});
    switchOn({"lava_treasure", "space_mission", "darts"});
    beginAt(30);
    start([&] {
        win();
        waitForMap();
        for (const char* key : {"stages", "1:playersCnt", "ctConf"})
            EXPECT_EQ(countLines(std::string("its \"") + key + "\" can't work"), 1) << key;
    });
}

TEST_F(CompetitionFaults, TheLavaPaysWithoutItsScenes) {
    enterWithout("lava_treasure", {"lava/page", "lava/finding", "lava/token"});
    start([&] {
        press("start");
        waitForMap();
        winQuietly(7);
        wait(2);
        EXPECT_GT(coins(), 0);
        EXPECT_FALSE(runtime().roundIsValid());
    });
}

TEST_F(CompetitionFaults, TheRacePaysWithoutItsScenes) {
    enterWithout("space_mission", {"space/stage1", "space/rewards"});
    start([&] {
        press("start");
        waitForMap();
        winQuietly(2);
        win();
        press("start");
        press("close");
        waitForMap();
        EXPECT_EQ(coins(), 50);
    });
}

TEST_F(CompetitionFaults, TheDartsPayTrailAndRankWithoutTheirScenes) {
    enterWithout("darts", {"darts/page", "darts/token", "events/rewards"});
    start([&] {
        press("start");
        waitForMap();
        winQuietly(2);
        runtime().userData->someResourcesGot(1'000'000);
        day(2);
        openPage();
        waitForMap();
        wait(2);
        EXPECT_EQ(coins(), 20 + 200);
        EXPECT_FALSE(runtime().roundIsValid());
    });
}

TEST_F(CompetitionFaults, ARaceWonAfterItsCycleLetsTheMapGoOn) {
    enter("space_mission");
    start([&] {
        join();
        winQuietly(2);
        win();
        ASSERT_TRUE(waitFor("track1/prize"));
        day();
        press("track1/prize");
        press("claim");
        waitForMap();
        EXPECT_EQ(coins(), 50);
        EXPECT_FALSE(sees("space_mission/open"));
    });
}

TEST_F(CompetitionFaults, DartsClosedBeforeTheBarStandsAreRankedAtTheNextOpening) {
    enter("darts");
    start([&] {
        join();
        winQuietly(1);
        day(2);
        tapOnceThere("darts/open");
        wait(0.35f);
        tap("close");
        waitForMap();
        ASSERT_FALSE(runtime().userData->isRankConfirmed());
        openPage();
        EXPECT_TRUE(waitFor("settle"));
        EXPECT_GT(runtime().userData->getRank(), 0);
    });
}

TEST_F(CompetitionFaults, TheLavasPageLeavesNothingBehind) {
    enter("lava_treasure");
    start([&] {
        press("start");
        press("found");
        press("close");
        expectNothingLeftByItsPage();
    });
}

TEST_F(CompetitionFaults, TheRacesPageLeavesNothingBehind) {
    enter("space_mission");
    start([&] {
        join();
        expectNothingLeftByItsPage();
    });
}

TEST_F(CompetitionFaults, TheDartsPageLeavesNothingBehind) {
    enter("darts");
    start([&] {
        join();
        expectNothingLeftByItsPage();
    });
}

TEST_F(CompetitionFaults, TheLavaPaysWhicheverFileIsDamaged) {
    enter("lava_treasure");
    withEachDamaged("^lava.*drovik", "lava/page.drovik", [&](const std::string&) {
        start([&] {
            tapWhatComes({"found", "start", "close"});
            if (!runtime().roundIsValid()) runtime().startANewRound();
            for (int level = 0; level < 7; ++level) win();
            tapWhatComes({"found", "claim", "close"});
            waitForMap();
            EXPECT_GT(coins(), 0);
        });
    });
}
