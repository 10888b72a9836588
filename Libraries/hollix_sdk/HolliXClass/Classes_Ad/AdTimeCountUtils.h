#pragma once

#include <cstdint>

namespace ad {

/// A clock that runs only while the game is in the foreground, over all launches, and what ads measure by it. All in
/// whole seconds.
class AdTimeCountUtils {
public:
    /// Counting begins with the first call.
    static AdTimeCountUtils* getInstance();
    /// Saves nothing.
    static void destroyInstance();

    /// Saves the total.
    void onAppPause();
    void onAppResume();
    /// Forgets the seconds that aren't saved yet.
    void setInGameTimeStart();
    void addInGameTimeTotal(int64_t seconds);
    /// As it is saved, and with the running seconds.
    int64_t getInGameTimeTotal();
    int64_t getInGameTimeTotalNow();

    void setLevelStartTime();
    /// A level of five seconds or less doesn't count.
    void countLevelStartTime();
    /// 30 until one has counted.
    int getLastLevelTime() const;

    /// Starts or stops the timer, which answers 9999999 while it is stopped.
    void setFacebookShowTime(bool started);
    int getFacebookShowTime();

private:
    AdTimeCountUtils() { setInGameTimeStart(); }

    int _levelStart = 0, _lastLevelTime = 0, _showStart = 0;
    int64_t _inGameTotal = -1;  ///< Negative until it is read.
    int64_t _spanStart = 0;
    bool _isPaused = false, _isShowRunning = false;
};

}  // namespace ad
