/*
 * Tests the piggy bank, which takes in 80 coins a win up to 300 and pays them out once when it is
 * smashed. Its text on the map shows what it holds, and the saved coins are checked directly where
 * the two could differ.
 */
#include "Support/Events/Events.h"
#include "Support/Game/Kills.h"
#include "engine/files/Settings.h"

namespace {

class PiggyBank : public Events {
protected:
    PiggyBank() { open("piggy_bank"); }

    std::string holdsAfterWin() {
        win();
        waitForMap();
        return sees("piggy_bank") ? text("piggy_bank/text") : "gone";
    }
    void fill() {
        waitForMap();
        EXPECT_EQ(text("piggy_bank/text"), "80");
        EXPECT_EQ(holdsAfterWin(), "160");
        EXPECT_EQ(holdsAfterWin(), "240");
        // The third win would make 320, so only 60 of its 80 coins go in.
        win();
        ASSERT_TRUE(waitFor("smash"));
        EXPECT_EQ(text("piggy_bank/more"), "+60");
        EXPECT_EQ(text("saved"), "300 / 300");
    }
};

}  // namespace

TEST_F(PiggyBank, FillsAndPaysOnceWhenItIsBroken) {
    const Kills kills(folder());
    start([&] {
        fill();
        kills.during([&] {
            tapOnceThere("smash");
            // A second tap on the same button must not pay again.
            tap("smash");
            waitForMap();
        });
        EXPECT_EQ(coins(), 300);
        EXPECT_EQ(holdsAfterWin(), "80");
    });
    kills.afterEach([&] {
        start([&] {
            // Smashes the bank only if the kill came before it was broken; otherwise the 300 are
            // already paid.
            if (waitFor("smash", 3)) tapOnceThere("smash");
            waitForMap();
            EXPECT_EQ(coins(), 300);
        });
    });
}

TEST_F(PiggyBank, LeftAloneItGoesAndComesBackEmpty) {
    start([&] {
        fill();
        tapOnceThere("bank/close");
        // Left full, the bank stays for two wins, is away for two, returns empty and then fills by
        // 80 again.
        for (const char* expected : {"Full!", "Full!", "gone", "gone", "0", "80"}) EXPECT_EQ(holdsAfterWin(), expected);
        EXPECT_EQ(coins(), 0);
    });
}

TEST_F(PiggyBank, TakesInStrayCoinsAndHoldsNoMoreThanItsCapacity) {
    start([&] {
        waitForMap();
        engine::Settings::get().set(".coins", 500);
    });
    start([&] {
        tapOnceThere("bank/close");
        waitForMap();
        // The stray 500 join the 80 already there, above the limit; the next win brings the sum
        // down to 300.
        EXPECT_EQ(engine::Settings::get().getInt("piggy_bank.coins"), 580);
        EXPECT_EQ(engine::Settings::get().getInt(".coins"), 0);
        holdsAfterWin();
        EXPECT_EQ(engine::Settings::get().getInt("piggy_bank.coins"), 300);
    });
}
