#pragma once

#include "Classes/deruvo/World.h"
#include "Classes/deruvo/model/Boards.h"
#include "FakeBoardView.h"
#include "FakeGame.h"
#include "deruvo/controllers/BoardController.h"
#include "deruvo/model/GameModel.h"
#include "engine/scheduler/Scheduler.h"
#include "engine/stage/Director.h"

/// A level in play, with a clock that only the test moves.
class Play {
public:
    Play(const boards::Grid& cells, const boards::Grid& gems, int level = 12) {
        controller.init(&hud, &game, &view, nullptr);
        enter(cells, gems, level);
    }

    void enter(const boards::Grid& cells, const boards::Grid& gems, int level = 12) {
        Vellora::GlobalConfig::currentLevelId = level;
        game.initializeLevel({0, level});
        board().initializeFromLevelData(boards::level(cells, gems));
        controller.reset();
        controller.setCurrentLevelIdentity({0, level});
        for (const char* prop : {"wand", "broom", "magnet"}) game.getPropModel()->restorePropCount(prop, 3);
    }

    Vellora::BoardModel& board() { return *Vellora::getBoardOf(&game); }
    int slot(int position) { return board().getSlotIndex(position); }
    int props(const std::string& name) { return game.getPropModel()->getPropCount(name); }

    void seconds(float time) {
        for (; time > 0.0001f; time -= 0.01f) engine::Director::get().getScheduler().update(0.01f);
    }

    World world;
    Vellora::GameModel game{""};
    FakeGame hud;
    FakeBoardView view;
    Vellora::BoardController controller;
};
