#pragma once

#include "Support/Events/OneEvent.h"

/// What the tests of lava, ranking, race and darts do alike.
class Competitions : public OneEvent {
protected:
    int score() const { return runtime().userData->getCntResourcesGot(); }
    void leadTheField() { runtime().userData->someResourcesGot(event() == "space_mission" ? 7 : 1'000'000); }

    void openPage() { press(event() + "/open"); }
    /// Over the start-up page and the detail page back to the map.
    void join() {
        press("start");
        if (event() == "lava_treasure") press("found");
        press("close");
        waitForMap();
    }
    void winQuietly(int levels) {
        while (levels-- > 0) {
            win();
            waitForMap();
        }
    }
    /// Takes what the pages offer, and closes them.
    void clickThrough() { tapWhatComes({"claim", "found", "cool", "settle", "track1/prize", "close"}); }
    /// A page that is closed while its bar or its rocket moves needs another visit.
    void collectWhatIsOwed() {
        clickThrough();
        for (int visit = 0; visit < 2 && runtime().roundIsValid(); ++visit) {
            forcePage();
            wait(2);
            clickThrough();
        }
    }
    void expectNothingLeftBy(const std::function<void()>& visit, int visits) {
        visit();
        visit();
        const auto second = living();
        for (int done = 2; done < visits; ++done) visit();
        expectNoMoreThan(second);
    }
    void visitPage() {
        openPage();
        press("close");
    }
};
