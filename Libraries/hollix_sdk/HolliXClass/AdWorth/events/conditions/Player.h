#pragma once

#include <set>

#include "hollix_sdk/HolliXClass/AdWorth/events/Pattern.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/Leaf.h"

/// The leaves that ask who the player is.
namespace ad::event {

class AWECUserGroup : public AWESingleCondition {
public:
    explicit AWECUserGroup(Parameters parameters) : _group(_initInt("value", -1, parameters, Required)) {}
    bool getResult(const AdWorthEvent*) override;

private:
    int _group;
};

/// The stored setting that "key" names is true.
class AWECCustom : public AWESingleCondition {
public:
    explicit AWECCustom(Parameters parameters) : _key(_initString("key", "", parameters, Required)) {}
    bool getResult(const AdWorthEvent*) override;

private:
    std::string _key;
};

/// The player's ads have earned what a player of that country costs.
struct AWECCostRecovery : AWESingleCondition {
    bool getResult(const AdWorthEvent*) override;
};

/// A text is one of a list.
class IsListed : public AWESingleCondition {
public:
    bool getResult(const AdWorthEvent*) override { return _list.contains(_text()); }

protected:
    IsListed(const json::List& list, std::string (*text)());

private:
    std::set<std::string> _list;
    std::string (*_text)();
};

struct AWECCountry : IsListed {
    explicit AWECCountry(Parameters parameters);
};

struct AWECAppType : IsListed {
    explicit AWECAppType(Parameters parameters);
};

/// A text matches "regex" as a whole.
class Matches : public AWESingleCondition {
public:
    bool getResult(const AdWorthEvent*) override { return _pattern.matches(_text()); }

protected:
    Matches(Parameters parameters, std::string (*text)())
        : _pattern(_initString("regex", "", parameters, Required)), _text(text) {}

private:
    Pattern _pattern;
    std::string (*_text)();
};

struct AWECChannelName : Matches {
    explicit AWECChannelName(Parameters parameters);
};

struct AWECSubChannelName : Matches {
    explicit AWECSubChannelName(Parameters parameters);
};

}  // namespace ad::event
