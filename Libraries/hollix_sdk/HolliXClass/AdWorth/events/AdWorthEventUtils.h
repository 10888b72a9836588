#pragma once

#include "hollix_sdk/HolliXClass/AdWorth/events/Definitions.h"

namespace ad::event {

/// Stand-in: turns ad worth into revenue events.
class AdWorthEventUtils {
public:
    static AdWorthEventUtils* getInstance() {
        static AdWorthEventUtils instance;
        return &instance;
    }

    void sendTotalWorthForEventByGame() {}
    void sendWithInterAdShow() {}
    void sendWithInterAdShouldShow() {}
    void sendEventsInTimePoint(AWESendingTime time) {}
};

}  // namespace ad::event
