// A file that is missing, broken or senseless costs a line in the log; never a reward, or the map's buttons.
#include "Classes/competitions/Competitions.h"

class Damage : public Competitions {
protected:
    /// `story` begins on the map with a running round, whose page and help have been seen.
    void play(const std::string& files, const std::string& sample, const std::function<void()>& story) {
        withEachDamaged(files, sample, [&](const std::string& file) {
            if (file == event() + ".json") beginAt(30);  // the file tells the level
            start([&] {
                tapWhatComes({"found", "start"});
                if (system()) {
                    forcePage();
                    tapWhatComes({"found"});
                    if (sees("help")) tap("help");
                    clickThrough();
                    story();
                }
                expectWorkingMap();
            });
        });
    }
    void winRanking(int prize) {
        winQuietly(2);
        leadTheField();
        day(3);
        collectWhatIsOwed();
        EXPECT_EQ(coins(), prize);
        EXPECT_FALSE(runtime().roundIsValid());
    }
};

TEST_F(Damage, AFileThatCannotWorkIsRefusedByItsKey) {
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
        EXPECT_EQ(countLines("darts_trail.json"), 1);
        EXPECT_EQ(countLines("stays off"), 3);
    });
}

TEST_F(Damage, TheLavaPays) {
    enter("lava_treasure");
    play("(^|/)lava", "lava/page.drovik", [&] {
        lose();
        clickThrough();
        runtime().showStartupPage(nullptr);
        clickThrough();
        hour();
        runtime().startANewRound();
        for (int level = 0; level < 7; ++level) win();
        clickThrough();
        EXPECT_GE(coins(), 100);
        EXPECT_FALSE(runtime().roundIsValid());
    });
}

TEST_F(Damage, ThePartyPays) {
    enter("picking_party");
    play("(^|/)(picking_party|party|ranking|events)[./]", "ranking/board.drovik", [&] { winRanking(200); });
}

TEST_F(Damage, TheCupPays) {
    enter("manor_cup");
    play("(^|/)(manor_cup|cup)[./]", "cup/icon.drovik", [&] { winRanking(400); });
}

TEST_F(Damage, TheDartsPayTrailAndRank) {
    enter("darts");
    play("(^|/)darts", "darts/page.drovik", [&] { winRanking(20 + 200); });
}

TEST_F(Damage, TheRacePaysEachStage) {
    enter("space_mission");
    play("(^|/)space", "space/rewards.drovik", [&] {
        for (const int paid : {50, 150, 350}) {
            if (!runtime().roundIsValid()) runtime().startANewRound();
            leadTheField();
            win();
            wait(5);  // until the rocket has arrived
            clickThrough();
            EXPECT_EQ(coins(), paid);
        }
    });
}
