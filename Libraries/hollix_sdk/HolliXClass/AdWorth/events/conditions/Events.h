#pragma once

#include <map>

#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Leaf.h"

/// The leaves that ask about events: their own, or others.
namespace ad::event {

/// The conditions of one of the events in "value" hold.
class AWECOtherEvent : public AWESingleCondition {
public:
    explicit AWECOtherEvent(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    std::vector<int> _indexes;
};

/// Whether an event was sent is as "value" says: that of "idx", or else of "name", or else its own.
class AWECHasBeenSent : public AWESingleCondition {
public:
    explicit AWECHasBeenSent(Parameters parameters);
    bool getResult(const AdWorthEvent* event) override { return wasSent(event) == _expected; }

private:
    bool wasSent(const AdWorthEvent* event) const;

    int _index;
    std::string _name;
    bool _expected;
};

/// Its event wasn't sent on this day of UTC.
struct AWECOnlyOnceADay : AWESingleCondition {
    bool getResult(const AdWorthEvent* event) override;
};

/// Its event was sent less often today than "daySendTimesLimit" allows, counted from the day's first look. A day that
/// isn't named has no limit.
class AWECDaySendLimit : public AWESingleCondition {
public:
    explicit AWECDaySendLimit(Parameters parameters);
    bool getResult(const AdWorthEvent* event) override;

private:
    std::map<int, int> _limits;
    TimeType _timeType = TimeType::UTC;
    bool _isSound = false;
};

}  // namespace ad::event
