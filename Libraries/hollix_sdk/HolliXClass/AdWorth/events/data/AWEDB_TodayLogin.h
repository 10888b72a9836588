#pragma once

#include <cstdint>

#include "base/Ref.h"

namespace ad::event {

/// Counts the launches and logins of today, a period of 24 hours since the first launch. A login is the day's first
/// start or return, or one after 20 minutes away.
class AWEDB_TodayLogin : public base::Ref {
public:
    ~AWEDB_TodayLogin() override;

    /// Counts this launch, and looks for a new day each minute from now on.
    void onInit();
    void onPause();
    void onResume();

    int todayLoginCount = -1, todayLaunchCount = -1;

private:
    void _scheduleCheck(float);
    /// True on a new day.
    bool _updateLastDayIndex();
    void _updateTodayLaunchCount();
    void _updateTodayLoginCount();
    void _saveData() const;
    static int64_t _nowTime();

    int lastDayIndex = -1;
    int64_t lastPauseTime = -1;
    bool isLaunching = false;
};

}  // namespace ad::event
