/*
 * Turns the switches for music, sounds and vibration in the settings and on the pause card, and
 * checks after the turns that the facade, the players, the script variables and the saved data
 * agree. Three launches follow one another, so what one leaves must be there in the next.
 */
#include "Support/Game/Game.h"
#include "component_framework/AudioCtrl.h"
#include "drovik/script/BTManger.h"
#include "engine/stage/Vibrator.h"
#include "sound/VornWise.h"
#include "system/WareloomSystem.h"

namespace {

struct Switches {
    bool music, sounds, vibration;
    bool operator==(const Switches&) const = default;
};

std::ostream& operator<<(std::ostream& out, const Switches& switches) {
    return out << switches.music << switches.sounds << switches.vibration;
}

bool global(const char* name) {
    QuiverErrorInfo error;
    // The variable comes as text, so anything but "1" counts as off.
    return BTManger::getInstance()->getGlobalDataVar(name, error) == "1";
}

/// Every place that knows the player's switches knows them alike.
void expectEverywhere(const Switches& expected) {
    const VornWise& facade = *VornWise::getInstance();
    const auto* files = ririr::AudioCtrl::getInstance();
    const bool saved = WL::WareloomSystem::getInstance()->getUserData()->getVibrate();
    EXPECT_EQ(expected, (Switches{facade.isBGMEnable(), facade.isSFXEnable(), facade.isVibrateEnable()}));
    EXPECT_EQ(expected, (Switches{files->isMusicOn(), files->isEffectsOn(), engine::Vibrator::get().isEnabled()}));
    EXPECT_EQ(expected, (Switches{global("音乐是否打开"), global("音效是否打开"), saved}));
}

struct SwitchesTest : Game {};

TEST_F(SwitchesTest, CountEverywhereAndStay) {
    beginAt(2);
    start([this] {
        expectEverywhere({true, true, true});
        tapOnceThere("settings");
        wait(1);
        tap("card/music");
        expectEverywhere({false, true, true});
        tap("card/sound");
        expectEverywhere({false, false, true});
        tap("card/shake");
        expectEverywhere({false, false, false});
        // Sound goes on again before the game ends, so the next launch has to bring back a mixed
        // state, 0 1 0, which neither a default of all on nor one of all off would give.
        tap("card/sound");
        tap("card/close");
        wait(1);
    });
    start([this] {
        expectEverywhere({false, true, false});
        tapOnceThere("play");
        wait(1);
        tap("pause");
        wait(1);
        // All three are turned once, from 0 1 0 to 1 0 1.
        tap("card/music");
        tap("card/shake");
        tap("card/sound");
        expectEverywhere({true, false, true});
    });
    start([] { expectEverywhere({true, false, true}); });
}

}  // namespace
