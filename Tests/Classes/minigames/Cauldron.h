/*
 * Gives tests of the cauldron game the moves of a player, from laying single bottles to solving a
 * whole step. The helpers read the right order and the rows from the open page, so the page must
 * be open when they are called. A finished row is judged by the page, which is why attempt() waits
 * until it takes input again.
 */
#pragma once

#include "ActivityLib/MagicCauldron/MagicCtlDetailPage.h"
#include "Classes/minigames/MiniGame.h"

class Cauldron : public MiniGameTest {
protected:
    using Row = actlib::BottleRows::Row;

    Cauldron() : MiniGameTest("magic_cauldron") {}

    actlib::MagicCtlDetailPage& page() { return static_cast<actlib::MagicCtlDetailPage&>(*game().detailPage); }
    Row order() { return page().getCorrectSort(); }
    /// So that no bottle stands right.
    Row turned(int by) {
        Row row = order();
        // by must lie between 1 and the length less one, as 0 would give the solution itself.
        // Turned by 1, 3 7 1 becomes 7 1 3.
        std::rotate(row.begin(), row.begin() + by, row.end());
        return row;
    }
    void place(const Row& colors) {
        for (const int color : colors) tapOnceThere("offered" + std::to_string(color) + "/take");
    }
    void attempt(const Row& colors) {
        place(colors);
        waitForInput();
    }
    /// Those that lie in the open row count as the player's.
    int potions() {
        const actlib::BottleRows& rows = page().rows();
        // With 9 tokens left and one of three bottles laid, this is 9 + 3 - 2 = 10.
        return game().tokens() + rows.cost() - int(std::ranges::count(rows.current(), actlib::BottleRows::Empty));
    }
    /// Goes on from wherever the step stands, through the guide too, until it is solved or nothing helps.
    void solveStep() {
        const int open = step();
        // The limit of 80 moves ends the loop when no tap helps any more.
        for (int move = 0; move < 80 && game().detailPage && step() == open; ++move) {
            wait(0.5f);
            if (!takesInput()) continue;
            const Row row = page().rows().current();
            // Wrong bottles are taken off first, so that the next free slot can get its right one.
            for (size_t place = 0; place < row.size(); ++place)
                if (row[place] != order()[place]) engine::Steps().tap("placed" + std::to_string(row[place]) + "/take");
            const size_t place = page().rows().nextSlot();
            const std::string bottle =
                place < order().size() ? "offered" + std::to_string(order()[place]) + "/take" : "";
            for (const std::string button : {"steps/close", "guideBar", bottle.c_str(), "onward"})
                if (sees(button)) engine::Steps().tap(button);
        }
        if (step() != open) waitForInput();
    }
};
