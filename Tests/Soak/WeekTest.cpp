#include "Soak/Player.h"
#include "base/Chance.h"

namespace {

struct Week : Player {
    Week() {
        beforeLaunch([] { base::chance::seed(1); });
    }
};

TEST_F(Week, WithAWrongDateAtEachStart) {
    constexpr int Level = 30;
    beginAt(Level);
    diary() = {.level = Level, .levelsBefore = Level - 1};
    setDate("2026-03-02");
    for (const WrongDate& date : {WrongDate{WrongDate::Year, false}, WrongDate{-WrongDate::Day, true},
                                  WrongDate{WrongDate::FlatBattery, false}}) {
        setWrongDate(date);
        live([&] {
            openEachIcon();
            day();
        });
    }
}

}  // namespace
