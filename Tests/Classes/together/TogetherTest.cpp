/*
 * Runs servers, ads, a patch and the cloud save in one game: first a player who uses them
 * together, then a game that ends while requests hang. The second test measures a usual end and
 * uses it as the scale for the others, so it does not depend on the speed of the machine.
 */
#include <chrono>

#include "Classes/account/Account.h"
#include "base/SafeFile.h"
#include "engine/stage/Program.h"
#include "servers/Servers.h"
#include "servers/Shelf.h"

namespace {

using servers::Fault;

/// Servers, ads, a patch and a cloud save, all in one game.
struct TogetherTest : Account {
    void SetUp() override {
        beginAt(3);
        setHost("networks", "* fill=1");
        useServers();
        putOnShelf("autumn-1");
    }

    void putOnShelf(const std::string& version) {
        const servers::Shelf shelf(folder() + "/servers/shelf");
        ASSERT_TRUE(shelf.addVersion("autumn", engine::builtAssetsFolder() + "/../patches/" + version, {}));
    }

    void enterLevel() {
        tapOnceThere("play");
        wait(2);
    }

    /// How long the game takes to end after the story, in real seconds.
    double timeToEnd(const std::function<void()>& story) {
        start([&] {
            story();
            // The moment goes through a file because the story may share no variables with the
            // test. The steady clock has one zero for both processes.
            base::replaceFile(folder() + "/end", std::to_string(now()));
        });
        return now() - std::stod(base::readFile(folder() + "/end").value());
    }
    static double now() {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    }
};

TEST_F(TogetherTest, OnePlayerMeetsThemAll) {
    start([this] {
        openSettings();
        saveAndSignIn();
        EXPECT_EQ(takeNotice(), "成功1");
        tap("card/close");
        wait(23);  // until the ads are there

        enterLevel();
        // 122 gems.
        const size_t pumpkin = 11 * 10 + 12;
        EXPECT_EQ(gems().size(), pumpkin);
        playOn();
        tapOnceThere("double");
        tapOnceThere("host_card/Collect");
        wait(1);
        EXPECT_EQ(text("count1"), "200");
        tapOnceThere("next");
        ASSERT_TRUE(waitFor("play"));
        waitForJigsaw();
        wait(3);
        // The player began at level 3 and has won one, so the cloud must hold 4.
        EXPECT_EQ(inCloud(), "4, Trial saving data");
        EXPECT_FALSE(servers().requests("/v2/entries:write").empty());
    });
}

TEST_F(TogetherTest, TheEndWaitsForNothingUnderWay) {
    const double usual = timeToEnd([this] {
        openSettings();
        saveAndSignIn();
        EXPECT_EQ(takeNotice(), "成功1");
    });
    constexpr double LeastPatience = 5;  // of whoever waits for a server
    setHost("cloud", "slow");
    // A newer version gives the game a patch to ask for again.
    putOnShelf("autumn-2");
    for (const char* silent : {"*", "/patches/*"}) {
        SCOPED_TRACE(silent);
        useServers([=](servers::Servers& servers) { servers.setFault(silent, {Fault::Hang}); });
        const double hanging = timeToEnd([&] {
            enterLevel();
            playOn(2);
            tap("pause");
            tapOnceThere("card/save");
            frames(3);
            // These two make sure that something is really waiting when the story ends; otherwise
            // a quick end would prove nothing.
            EXPECT_TRUE(seesLoadPage());
            EXPECT_FALSE(servers().requests(silent).empty());
        });
        // If a usual end takes 1 second, less than 7 are allowed.
        EXPECT_LT(hanging, usual * 2 + LeastPatience);
    }
}

}  // namespace
