#pragma once

namespace ad::event {

/// Stand-in: turns ad worth into revenue events.
class AdWorthEventUtils {
public:
    static AdWorthEventUtils* getInstance() {
        static AdWorthEventUtils instance;
        return &instance;
    }

    void sendTotalWorthForEventByGame() {}
};

}  // namespace ad::event
