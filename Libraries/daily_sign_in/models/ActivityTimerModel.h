#pragma once

#include "daily_sign_in/data/DateUtils.h"
#include "daily_sign_in/models/Observed.h"

namespace dsi_activity {

class IActivityTimerModelObserver {
public:
    virtual void onTimeChanged() = 0;

protected:
    ~IActivityTimerModelObserver() = default;
};

/// The countdown to an hour of the day. It asks the clock each time, so it can't fall behind.
class IActivityTimerModel : public Observed<IActivityTimerModelObserver> {
public:
    /// Time has passed: tells the observers.
    virtual void decreaseTime(const float& seconds) = 0;
    // Seconds.
    virtual int getRemainTime() const = 0;
    virtual int getRemainTimeToTarget() const = 0;
};

class ActivityTimerModel : public IActivityTimerModel {
public:
    static constexpr int Midnight = 24;

    static ActivityTimerModel* create() { return new ActivityTimerModel; }

    void setTargetTime(int hour) { _targetHour = hour; }
    void decreaseTime(const float&) override { tell(&IActivityTimerModelObserver::onTimeChanged); }
    int getRemainTime() const override { return getRemainTimeToTarget(); }
    int getRemainTimeToTarget() const override { return DateUtils::getRemainSecondsToHour(_targetHour); }

private:
    int _targetHour = Midnight;
};

}  // namespace dsi_activity
