#pragma once

#include "engine/values/Ref.h"

namespace WL {
class wlUserData;
}

/// The player's lives: they come back one by one, up to a maximum.
///
/// For a while a player can have infinite lives, or a higher maximum and a shorter wait ("life plus"). Times are
/// seconds since 1970, as the device shows them.
class LifeSystem : public engine::Ref {
public:
    static LifeSystem* getInstance();
    /// For who shows the lives.
    static inline void (*whenChanged)() = nullptr;

    /// Before anything else. From now on lives come back by themselves. The player's data isn't owned.
    void initWith(WL::wlUserData* userData);
    /// Gives back the lives that are due.
    void checkLife();

    int getCnt() const;
    int getMaxCnt() const;
    /// Or takes some, when negative. Lives beyond the maximum are lost by it.
    void addLife(int count);

    /// Seconds; 0 with all lives there.
    int getCD4NextLife();
    int getNextLifeTime();

    void addInfiniteTime(int minutes);
    int getInfiniteTimeLeft() const;
    void setLifePlus(int maximum, int minutesPerLife, int endTime);

    // There are no free lives.
    int getFreeLives() const { return 0; }
    void setFressLives() {}

private:
    /// What holds at this moment.
    struct Rules {
        int maximum = 0;
        int secondsPerLife = 0;
    };
    Rules rules(double now) const;
    /// Whether a life-plus time has just been over; ends it then.
    bool endLifePlus(double now);

    WL::wlUserData* _userData = nullptr;
};
