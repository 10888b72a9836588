/*
 * Steps from the map into a level and back out through the pause dialog.
 */
#pragma once

#include "Support/Game/Game.h"

/// The ways between the two.
class MapAndPuzzle : public Game {
protected:
    void enterLevel() {
        tapOnceThere("play");
        wait(1);
    }
    void leaveByPause(const char* button) {
        tap("pause");
        tapOnceThere(button);
        wait(1);
    }
};
