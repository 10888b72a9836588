// ./play soak                        a player for 30 days, with random touches in between
// ./play soak --seed 7 --days 90     the same one again, for longer
#include <chrono>
#include <cstdio>
#include <random>

#include "Soak/Player.h"
#include "base/Chance.h"
#include "base/Numbers.h"
#include "engine/stage/Director.h"
#include "engine/stage/Steps.h"
#include "servers/Servers.h"

namespace {

using servers::Fault;

unsigned seed = unsigned(std::chrono::system_clock::now().time_since_epoch().count() % 10000);
int days = 30;

class Soak : public Player {
protected:
    void TestBody() override {
        setDate("2026-03-01");
        for (int start = 0; days > 0 && !HasFailure(); ++start) {
            const int length = drawDays();
            const bool isKilled = draw(0, 2) == 0;
            beforeLaunch([=] { base::chance::seed(seed + unsigned(start)); });
            if (draw(0, 2) == 0) meetServers();
            setWrongDate(drawDate());
            live([&] {
                comeToMap();
                for (int day = 0; day < length && !HasFatalFailure(); ++day) liveADay();
                if (isKilled) kill();
            });
            if (draw(0, 1) == 0 && !HasFailure()) bePutAway(seed + unsigned(start));
            _random.discard(1000);
            days -= length;
        }
    }

private:
    /// From now on, good ones or such as never answer.
    void meetServers() {
        const Fault::Kind fault = draw(0, 1) ? Fault::None : Fault::Hang;
        useServers([=](servers::Servers& servers) { servers.setFault("*", {fault}); });
    }

    /// Mostly the right one.
    std::optional<WrongDate> drawDate() {
        static constexpr double Dates[] = {WrongDate::FlatBattery, WrongDate::Year, -WrongDate::Day};
        const int which = draw(0, 8);
        if (which >= std::ssize(Dates)) return std::nullopt;
        return WrongDate{Dates[which], draw(0, 1) == 0};
    }

    /// Until the night on which the player ends the game, and doesn't leave it open.
    int drawDays() {
        int count = 1;
        while (count < days && draw(0, 1) == 0) ++count;
        return count;
    }

    int draw(int least, int most) { return std::uniform_int_distribution(least, most)(_random); }

    void liveADay() {
        for (int deeds = draw(2, 6); deeds > 0 && !HasFatalFailure(); --deeds) {
            switch (draw(0, 5)) {
                case 0:
                    openEachIcon();
                    break;
                case 1:
                    tap("play"), wait(1), playOn(draw(0, 10)), fidget();
                    break;
                case 2:
                    hour(draw(1, 5));
                    break;
                case 3:
                    fidget();
                    break;
                default:
                    playNextLevel();
            }
            if (!HasFatalFailure()) comeToMap();
        }
        if (!HasFatalFailure()) sleep();
        if (!HasFatalFailure()) comeToMap();  // The morning may greet first, and no night goes unseen.
    }

    /// With the game in the background, or the map on the screen.
    void sleep() {
        if (draw(0, 1) == 0) return day();
        base::clock::jump(WrongDate::Day);
        frames();
    }

    /// Presses, taps and drags here and there, also two things at once.
    void fidget() {
        for (int touches = draw(5, 40); touches > 0; --touches) {
            const engine::Size screen = engine::Director::get().getVisibleSize();
            const auto somewhere = [&] {
                return engine::Vec2(float(draw(0, int(screen.width))), float(draw(0, int(screen.height))));
            };
            const std::vector<Pressable> buttons = inReach();
            switch (draw(0, 5)) {
                case 0:
                    tap(somewhere());
                    break;
                case 1:
                    engine::Steps().drag(somewhere(), somewhere());
                    break;
                case 2:
                    wait(float(draw(1, 20)) / 10);
                    break;
                default:
                    if (!buttons.empty()) press(buttons[size_t(draw(0, int(buttons.size()) - 1))]);
            }
        }
    }

    std::mt19937 _random{seed};
};

/// False for an argument that it doesn't know.
bool read(int count, char** words) {
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string name = words[i];
        const auto number = int(base::leadingInteger(words[i + 1]));
        if (name == "--seed")
            seed = unsigned(number);
        else if (name == "--days")
            days = number;
        else
            return false;
    }
    return count % 2 == 1;
}

}  // namespace

int main(int count, char** words) {
    if (!read(count, words)) return std::puts("soak [--seed N] [--days N]"), 2;
    std::printf("Seed %u, %d days\n", seed, days);
    testing::InitGoogleTest();
    testing::RegisterTest("Soak", "Player", nullptr, nullptr, __FILE__, __LINE__, []() -> Player* { return new Soak; });
    return RUN_ALL_TESTS();
}
