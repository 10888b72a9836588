#pragma once

#include "json/Value.h"

namespace ad::event {

/// Which value a kind sends.
enum class AWEWorthSendType : int {
    noSend,      ///< 0
    interval,    ///< The worth update's own value.
    normal,      ///< The key's unsent worth, in dollars.
    x100,        ///< The key's unsent worth, in cents.
    sumPortion,  ///< The first week's worth so far, divided by the days that are left of it.
    multiple,    ///< The unsent worth times the kind's value.
    fixed,       ///< The kind's value.
};

enum class AWEWorthUpdateType : int { minusInterval, zero, none, invalid };
enum class AWETimeUpdateType : int { addInterval, totalPlayTime, invalid };

/// A "worthUpdate": the worth key whose dollars are sent, and what a send takes from it.
class AWEWorthUpdate {
public:
    explicit AWEWorthUpdate(const json::Object& object);

    /// 0 for a rule with a mistake.
    float getBeSentWorth(AWEWorthSendType type, float configured) const;
    void updateData() const;

    int key = -1;

private:
    AWEWorthUpdateType _type;
    float _value;
};

/// A "timeUpdate": how a send moves the stamp of a time key.
class AWETimeUpdate {
public:
    explicit AWETimeUpdate(const json::Object& object);

    void updateData() const;

private:
    int _key;
    AWETimeUpdateType _type;
    int _interval;  ///< Seconds.
};

}  // namespace ad::event
