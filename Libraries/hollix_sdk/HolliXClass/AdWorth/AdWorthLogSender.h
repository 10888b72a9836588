#pragma once

namespace ad {

/// Stand-in: the lines for the maker's log of ad worth.
class AdWorthLogSender {
public:
    static AdWorthLogSender* getInstance() {
        static AdWorthLogSender instance;
        return &instance;
    }

    void onAppPause() {}
    void onAppResume() {}
    void onLevelStart(int level) {}
};

}  // namespace ad
