/*
 * Drives a step game through its buttons, from the start of a round to leaving it and coming back.
 * The detail page is there only while it is open and is busy at times, so the helpers wait until
 * it takes input before they hand back to the test.
 */
#pragma once

#include "ActivityLib/StepGames/StepsDetailPage.h"
#include "Support/Events/OneEvent.h"
#include "engine/events/EventDispatcher.h"

/// One of the two mini-games, alone on the map.
class MiniGameTest : public OneEvent {
protected:
    explicit MiniGameTest(const std::string& name) { enter(name); }

    actlib::StepsRuntime& game() { return static_cast<actlib::StepsRuntime&>(runtime()); }
    int step() { return game().progress().getStepIndex(); }
    bool takesInput() {
        return game().detailPage && static_cast<actlib::StepsDetailPage*>(game().detailPage)->userCanInput();
    }
    void waitForInput() {
        // Gives up after 1200 frames, so a page that hangs fails the test instead of blocking it.
        // The assertion leaves just this helper; the test itself goes on.
        for (int frame = 0; frame < 1200 && !takesInput(); ++frame) frames();
        ASSERT_TRUE(takesInput());
    }

    void tapWithTwoFingers(std::string_view button) {
        ASSERT_TRUE(waitFor(button));
        wait(0.5f);
        const engine::Vec2 place = actlib::placeOf(engine::Steps::find(button));
        auto& screen = engine::EventDispatcher::get();
        // Both fingers are down before either is lifted, so the second press meets a button that
        // is already held.
        for (const int finger : {0, 1}) screen.touchBegan(finger, place);
        frames(3);
        for (const int finger : {0, 1}) screen.touchEnded(finger, place);
    }

    /// Starts the round as a player who knows the game.
    void begin(int tokens) {
        ASSERT_TRUE(waitFor("start"));
        // Has to come before the tap on start, or the page would open with its guide.
        game().progress().setIsNewUser(false);
        tapOnceThere("start");
        game().progress().someResourcesGot(tokens);
        waitForInput();
    }
    void reopen() {
        waitForMap();
        tap(event() + "/icon");
        waitForInput();
    }
    void leave() {
        tap("leave");
        waitForMap();
    }
    /// Leaves, and takes all that is offered.
    void leaveAndCollect() { tapWhatComes({"claim", "trade", "forfeit", "leave"}); }
};
