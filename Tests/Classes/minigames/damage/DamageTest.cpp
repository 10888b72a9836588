// A file that is missing or broken costs a line in the log; never a reward, or the map's buttons.
#include "Classes/minigames/Cauldron.h"
#include "Classes/minigames/SlotMachine.h"

template <class MiniGame>
class Damaged : public MiniGame {
protected:
    /// `story` begins with the page, if that can be shown, and answers the coins that it has earned.
    void play(const std::string& files, const std::string& sample, const std::function<int()>& story) {
        this->withEachDamaged(files, sample, [&](const std::string& file) {
            if (file == this->event() + ".json") this->beginAt(30);  // the file tells the level
            this->start([&] {
                this->tapWhatComes({"start"});
                if (this->system()) {
                    this->forcePage();
                    const int earned = story();
                    this->leaveAndCollect();
                    EXPECT_EQ(this->coins(), earned);
                }
                this->expectWorkingMap();
            });
        });
    }
    void lookAround() {
        for (const char* button : {"rewards", "step3/look", "steps/close"})
            if (this->waitFor(button, 1)) this->press(button);
        this->leaveAndCollect();
        this->win();
        this->waitForMap();
        this->day(4);
        this->forcePage();
        for (const char* button : {"leave", "stay"})
            if (this->waitFor(button, 1)) this->press(button);
        this->forcePage();
    }
};

class DamagedSlots : public Damaged<SlotMachine> {
protected:
    void spinIfItCan() {
        for (int frame = 0; frame < 1200 && game().detailPage && !takesInput(); ++frame) frames();
        engine::Steps().tap(sees("free") ? "free" : "spin");
        for (int frame = 0; frame < 1200 && game().detailPage && !takesInput(); ++frame) frames();
    }
    int pendingCoins() {
        for (const auto& [name, count] : machine().data().getRewardData().content)
            if (name == "coin") return std::stoi(count);
        return 0;
    }
    void playWith(Symbol symbol, const std::string& files, const std::string& sample) {
        alwaysThree(symbol);
        change(R"("total": "8")", R"("total": "3")");
        change(R"("bigReward": "20")", R"("bigReward": "46")");
        play(files, sample, [&] {
            for (int move = 0; move < 40 && game().detailPage && game().progress().getIsNewUser(); ++move) {
                for (const char* button : {"steps/close", "guideBar", "guideTokens", "guideStake", "spin"})
                    if (sees(button) && engine::Steps().tap(button).empty()) break;
                wait(0.7f);
            }
            lookAround();
            spinIfItCan();
            const bool settles = game().areAllStepsDone() && pendingCoins() > 0;
            return coins() + pendingCoins() + (settles ? game().tokens() : 0);
        });
    }
};

TEST_F(DamagedSlots, BonesPay) {
    playWith(Bone, "(^|/)moco", "moco/dog.drovik");
}

TEST_F(DamagedSlots, CoinsPay) {
    playWith(Coin, "moco.won_coins", "moco/won_coins.drovik");
}

TEST_F(DamagedSlots, FreeSpinsLeaveThePageOpenToInput) {
    playWith(Free, "moco.(fly_free|free_cheer)", "moco/fly_free.drovik");
}

using DamagedCauldron = Damaged<Cauldron>;

TEST_F(DamagedCauldron, StepsChestAndSettlementPay) {
    change(R"("total": "12")", R"("total": "2")");
    play("(^|/)(magic_)?cauldron", "cauldron/pouring.drovik", [&] {
        solveStep();
        wait(1);
        if (takesInput()) engine::Steps().tap("offered" + std::to_string(order()[0]) + "/take");  // no potion is left
        lookAround();
        game().progress().someResourcesGot(3);
        solveStep();
        return game().areAllStepsDone() ? 20 + 40 + 300 + game().tokens() : 20 * (step() - 1);
    });
}
