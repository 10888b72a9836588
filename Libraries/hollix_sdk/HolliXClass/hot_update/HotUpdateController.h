#pragma once

#include <string>

#include "base/CallbackList.h"

namespace HXHotUpdate {

/// The server's request that the player fetch a newer game.
struct AskForUpdateConfig {
    bool isForce = false;
    std::string url;  ///< A package or a web address; empty for this game's own package.
    std::string title;
    std::string msg;
};

/// Stand-in: fetches patches.
class HotUpdateController {
public:
    static HotUpdateController* getInstance() {
        static HotUpdateController instance;
        return &instance;
    }

    void onResume() {}

    base::CallbackList<AskForUpdateConfig> askUpgradeTriggerObservers;
};

}  // namespace HXHotUpdate
