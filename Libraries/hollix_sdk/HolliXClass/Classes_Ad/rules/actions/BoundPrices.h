#pragma once

#include <map>
#include <memory>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "json/Value.h"

namespace ad {

/// One way to find a floor.
class AdBoundPriceMethod {
public:
    virtual ~AdBoundPriceMethod() = default;
    virtual float getBoundPrice() const = 0;
};

/// Null, and a mistake, for an unknown type and for an entry that reads the shows of no known format.
std::shared_ptr<AdBoundPriceMethod> generateBoundPriceMethod(const std::string& type, const json::Value& entry);

class FIXBoundPrice : public AdBoundPriceMethod {
public:
    explicit FIXBoundPrice(float price) : _price(price) {}
    float getBoundPrice() const override { return _price; }

private:
    float _price;
};

/// A number that goes up in steps with the player's active days, at which it looks every 30 s. 0 before the first step.
class ActiveDaySteps {
public:
    /// `reader` names its job and begins its messages; `key` is the number's member in each step.
    ActiveDaySteps(const json::Value& entry, const char* reader, const std::string& key);
    ~ActiveDaySteps();
    ActiveDaySteps(const ActiveDaySteps&) = delete;

    float getCurrent() const { return _current; }

private:
    void _updateBoundPrice();

    std::map<int, float> _steps;
    float _current = 0;
};

/// The shows that a floor goes by: so many of one format.
struct CountedShows {
    CountedShows(const json::Value& entry, const char* reader);

    AdShowType showType;
    int showCount;
};

/// "ActiveDayFix"
class AdActiveDayFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayFixBoundPrice(const json::Value& entry) : _bound(entry, "AdActiveDayFixBoundPrice", "bound") {}
    float getBoundPrice() const override { return _bound.getCurrent(); }

private:
    ActiveDaySteps _bound;
};

/// "first_max_ratio": a share of the best of the player's first shows.
class AdPreMaxShowPriceFixBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdPreMaxShowPriceFixBoundPrice(const json::Value& entry);
    float getBoundPrice() const override;

private:
    CountedShows _shows;
    float _ratio;
};

/// "active_day_ratio": a share, by active days, of the mean of today's first shows.
class AdActiveDayRatioBoundPrice : public AdBoundPriceMethod {
public:
    explicit AdActiveDayRatioBoundPrice(const json::Value& entry);
    float getBoundPrice() const override;

private:
    CountedShows _shows;
    ActiveDaySteps _ratio;
};

}  // namespace ad
