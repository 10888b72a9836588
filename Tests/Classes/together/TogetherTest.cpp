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
        EXPECT_EQ(inCloud(), "4, Trial saving data");
        EXPECT_FALSE(servers().requests("/v2/entries:write").empty());
    });
}

TEST_F(TogetherTest, TheEndWaitsForNothingUnderWay) {
    start([this] {
        openSettings();
        saveAndSignIn();
        EXPECT_EQ(takeNotice(), "成功1");
    });
    setHost("cloud", "slow");
    putOnShelf("autumn-2");
    for (const char* hanging : {"*", "/patches/*"}) {
        SCOPED_TRACE(hanging);
        useServers([=](servers::Servers& servers) { servers.setFault(hanging, {Fault::Hang}); });
        start([&] {
            enterLevel();
            playOn(2);
            tap("pause");
            tapOnceThere("card/save");
            frames(3);
            EXPECT_TRUE(seesLoadPage());
            EXPECT_FALSE(servers().requests(hanging).empty());
            base::replaceFile(folder() + "/end", std::to_string(now()));
        });
        EXPECT_LT(now() - std::stod(base::readFile(folder() + "/end").value()), 10);
    }
}

}  // namespace
