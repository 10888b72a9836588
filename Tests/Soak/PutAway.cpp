#include <filesystem>
#include <random>

#include "Soak/Player.h"
#include "base/Chance.h"
#include "base/SafeFile.h"
#include "deruvo/flow/GameController.h"
#include "deruvo/flow/GameDirector.h"
#include "deruvo/model/IGameModel.h"
#include "deruvo/model/PropModel.h"
#include "engine/stage/Application.h"
#include "engine/stage/Steps.h"

// A player whose phone is put away in the middle of something, where the system ends the game.

namespace fs = std::filesystem;

namespace {

constexpr float LongEnough = 5;

std::string boosters() {
    const auto& props = *Vellora::GameDirector::create()->getController()->getModel()->getPropModel();
    std::string counts;
    for (const char* name : {"wand", "broom", "magnet"}) counts += " " + std::to_string(props.getPropCount(name));
    return counts;
}

}  // namespace

void Player::doWhatTakesAMoment(unsigned seed) {
    std::mt19937 random(seed);
    const auto draw = [&](int least, int most) { return std::uniform_int_distribution(least, most)(random); };
    const auto pressOne = [&](const std::vector<Pressable>& buttons) {
        if (!buttons.empty()) press(buttons[size_t(draw(0, int(buttons.size()) - 1))]);
    };
    if (draw(0, 3) == 0) {  // a page of an event, and what it gives
        pressOne(iconsOnMap());
        for (int presses = draw(1, 4); presses > 0; --presses) wait(1), pressOne(inReach());
        return;
    }
    tap("play");
    wait(1);
    playOn(draw(0, 60));
    const auto booster = std::array{"wandButton", "broomButton", "magnetButton"}[size_t(draw(0, 2))];
    if (draw(0, 2) == 0 || !sees(booster)) return;
    wait(1);
    tap(booster);
    const engine::Node* wand = engine::Steps::find("WandNode");
    if (wand && engine::Steps::isShown(wand)) engine::Steps().drag("WandNode", {0, 40});
}

std::string Player::comeBackAfter(unsigned seed, float moment) {
    live([&] {
        comeToMap();
        doWhatTakesAMoment(seed);
        wait(moment);
        engine::Application::get()->enterBackground();
        watch();
        kill();
    });
    const std::string file = folder() + "/found";
    live([&] {
        comeToMap();
        base::chance::seed(seed);  // The tap may draw a level beyond the last.
        tap("play");
        wait(1);
        const std::string found = std::to_string(diary().level) + ", " + std::to_string(diary().coins) + " coins," +
                                  boosters() + ", " + gems();
        EXPECT_TRUE(base::replaceFile(file, found));
    });
    return base::readFile(file).value_or("nothing");
}

void Player::bePutAway(unsigned seed) {
    const fs::path before = folder() + "-before";
    const Diary diaryBefore = diary();
    fs::copy(folder(), before, fs::copy_options::recursive);
    const std::string waited = comeBackAfter(seed, LongEnough);
    fs::remove_all(folder());
    fs::rename(before, folder());
    diary() = diaryBefore;
    const float moment = float(seed % 20) / 10;
    std::printf("Put away after %.1f s: %s\n", double(moment), waited.c_str());
    EXPECT_EQ(comeBackAfter(seed, moment), waited) << "Seed " << seed;
}
