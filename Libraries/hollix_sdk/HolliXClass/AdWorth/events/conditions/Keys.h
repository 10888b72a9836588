#pragma once

#include <map>

#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Leaf.h"

/// The leaves that work on a "key". Who names one has it loaded, and a worth key earns only then.
namespace ad::event {

/// The minutes of play since the stamp of a time key.
class AWECTimeInterval : public AWESingleCondition {
public:
    explicit AWECTimeInterval(Parameters parameters)
        : _comparison(parameters, -1), _key(takeKey(parameters, kConditionTimeKey)) {}
    bool getResult(const AdWorthEvent*) override;

private:
    WholeComparison _comparison;
    int _key;
};

/// The unsent dollars of a worth key.
class AWECWorthInterval : public AWESingleCondition {
public:
    explicit AWECWorthInterval(Parameters parameters) : AWECWorthInterval(parameters, true) {}
    bool getResult(const AdWorthEvent*) override;

protected:
    /// One that isn't sound has no key, and never holds.
    AWECWorthInterval(Parameters parameters, bool isSound)
        : _comparison(parameters, -1), _key(isSound ? takeKey(parameters, kConditionWorthKey) : -1) {}

    Comparison<float> _comparison;
    int _key;
};

/// As `AWECWorthInterval`, and the key earns by the weights that "type" names, each with its mode.
struct AWECWeightWorth : AWECWorthInterval {
    explicit AWECWeightWorth(Parameters parameters);
};

/// Always holds. The key earns only between "lower" and "upper" dollars of its total.
struct AWECWorthTotalRange : AWESingleCondition {
    explicit AWECWorthTotalRange(Parameters parameters);
    bool getResult(const AdWorthEvent*) override { return true; }
};

/// The key's cents have passed the level that it reported last, and the "base" of the player's country. Each time that
/// holds, the key moves on to the next of the "worthLevels".
class AWECWorthLevel : public AWESingleCondition {
public:
    explicit AWECWorthLevel(Parameters parameters);
    bool getResult(const AdWorthEvent*) override;

private:
    int _key = -1;
    std::map<std::string, int> _bases;
};

}  // namespace ad::event
