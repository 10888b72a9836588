/*
 * Prepares the slot machine for tests: its settings can be changed so that one symbol is the only
 * one to draw, and spin() takes a free spin whenever one is offered.
 */
#pragma once

#include "ActivityLib/MocoFortune/MocoCtlDetailPage.h"
#include "Classes/minigames/MiniGame.h"

class SlotMachine : public MiniGameTest {
protected:
    SlotMachine() : MiniGameTest("moco_fortune") {}

    enum Symbol { Nothing = 0, Bone = 2, Coin = 4, Free = 5 };
    void alwaysThree(Symbol symbol) {
        change(R"("floors": "12")", R"("floors": "0")");
        change(R"("1": "30", "2": "25", "3": "15", "4": "20", "5": "10")",
               '"' + std::to_string(symbol) + R"(": "100")");
    }
    actlib::MocoCtlRuntime& machine() { return static_cast<actlib::MocoCtlRuntime&>(game()); }
    void spin() {
        tap(sees("free") ? "free" : "spin");
        waitForInput();
    }
};
