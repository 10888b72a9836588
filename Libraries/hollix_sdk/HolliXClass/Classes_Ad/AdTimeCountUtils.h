#pragma once

namespace ad {

/// Stand-in: the times in the game that ad rules go by.
class AdTimeCountUtils {
public:
    static AdTimeCountUtils* getInstance() {
        static AdTimeCountUtils instance;
        return &instance;
    }

    void onAppPause() {}
    void onAppResume() {}
    void setLevelStartTime() {}
    void countLevelStartTime() {}
};

}  // namespace ad
