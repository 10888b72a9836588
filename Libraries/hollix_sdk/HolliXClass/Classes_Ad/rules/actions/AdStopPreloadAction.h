#pragma once

#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "json/Value.h"

namespace ad {

class AdStopPreloadMethod {
public:
    virtual ~AdStopPreloadMethod() = default;
    virtual bool isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const = 0;
};

/// Looks at the one argument of the query that is a `Key`, and stops what it has listed.
template <class Key>
class AdBanMethod : public AdStopPreloadMethod {
public:
    bool isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const override {
        return _banned.contains(std::get<const Key&>(std::tie(std::as_const(showType), std::as_const(adType), adId)));
    }

protected:
    std::set<Key> _banned;
};

struct AdBanFixAdIdMethod : AdBanMethod<std::string> {
    explicit AdBanFixAdIdMethod(const json::Value& ids);
    /// Takes texts only: the empty id stands for every format.
    void initBanAdIds(const json::List& ids);
};

struct AdBanFixAdTypeMethod : AdBanMethod<AdType> {
    explicit AdBanFixAdTypeMethod(const json::Value& names);
    void initBanAdTypes(const json::List& names);
};

struct AdBanFixAdShowTypeMethod : AdBanMethod<AdShowType> {
    explicit AdBanFixAdShowTypeMethod(const json::Value& names);
    void initBanAdShowTypes(const json::List& names);
};

/// "StopPreload": stops an ad whose id, type or format is listed.
class AdStopPreloadAction {
public:
    explicit AdStopPreloadAction(const json::Value& config);
    bool isStopPreload(AdShowType showType, AdType adType, const std::string& adId) const;

private:
    std::vector<std::shared_ptr<AdStopPreloadMethod>> _methods;
};

}  // namespace ad
