#pragma once

#include "ActivityLib/Base/ALBaseSystem.h"
#include "Support/Events/Events.h"
#include "events/ActivityManager.h"

/// What the tests of lava, ranking, race and darts do alike.
class Competitions : public Events {
protected:
    void enter(const std::string& event) { open(_name = event); }
    actlib::ALBaseRuntime& runtime() const { return *ActivityManager::getInstance()->getSystem(_name)->runtime; }
    int score() const { return runtime().userData->getCntResourcesGot(); }

    /// Taps a button once its page has come to rest, and waits for what follows.
    void press(std::string_view button) {
        ASSERT_TRUE(waitFor(button)) << button;
        wait(0.6f);
        tap(button);
        wait(1.2f);
    }
    void openPage() { press(_name + "/open"); }
    /// Over the start-up page and the detail page back to the map.
    void join() {
        press("start");
        press("close");
        waitForMap();
    }
    void winQuietly(int levels) {
        while (levels-- > 0) {
            win();
            waitForMap();
        }
    }

private:
    std::string _name;
};
