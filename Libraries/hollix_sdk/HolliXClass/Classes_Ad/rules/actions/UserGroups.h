#pragma once

#include <map>
#include <set>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Results.h"
#include "json/Value.h"

namespace ad {

/// One way to put the player into one of its "groups". A player's worth is that of their interstitials.
class AdUserGroupMethod {
public:
    virtual ~AdUserGroupMethod() = default;
    /// Null when no group fits, or the format isn't listed.
    const UserGroupConfig* getUserGroupResult(AdShowType showType) const;

protected:
    /// What tells the methods' messages apart.
    struct Reader {
        const char* name;
        const char* badEcpm = "group ecpm is not number";
    };

    AdUserGroupMethod(const json::Value& config, const Reader& reader);
    virtual const UserGroupConfig* choose(AdShowType showType) const = 0;

    std::vector<UserGroupConfig> _groups;

private:
    void initSupportedAdShowTypes(const json::Value& names, const Reader& reader);
    void initGroups(const json::Value& groups, const Reader& reader);

    std::set<AdShowType> _showTypes;
};

/// "SetUserGroup": the dearest group that the best of the first three shows reaches, or else the cheapest.
class AdSetUserGroupMethod : public AdUserGroupMethod {
public:
    explicit AdSetUserGroupMethod(const json::Value& config);
    const UserGroupConfig* determineUserGroup(double price) const;

private:
    const UserGroupConfig* choose(AdShowType showType) const override;
};

/// "DynamicSetUserGroup": the first group, once any show was worth more than 300.
class AdDynamicSetUserGroupMethod : public AdUserGroupMethod {
public:
    explicit AdDynamicSetUserGroupMethod(const json::Value& config)
        : AdUserGroupMethod(config, {"AdDynamicSetUserGroupMethod"}) {}
    bool shouldUseDynamicGroup() const;

private:
    const UserGroupConfig* choose(AdShowType showType) const override;
};

/// The first group that fits the count of days with ads and of today's shows. A name's last day stands for all later
/// ones too.
class AdUserGroupByDayMethod : public AdUserGroupMethod {
public:
    /// 1 for an unknown name.
    int getMaxDayInGroup(const std::string& name) const;

protected:
    AdUserGroupByDayMethod(const json::Value& config, const Reader& reader);
    const UserGroupConfig* findFitting(double price, int days, int showsToday) const;

private:
    bool fitsDay(const UserGroupConfig& group, int days) const;

    std::map<std::string, int> _maxDays;
};

/// "SetUserGroupDayHour": the best of the first three shows must reach the group's worth too.
class AdSetUserGroupDayHourMethod : public AdUserGroupByDayMethod {
public:
    explicit AdSetUserGroupDayHourMethod(const json::Value& config)
        : AdUserGroupByDayMethod(config, {"AdSetUserGroupDayHourMethod", "group ecmp is not number"}) {}
    const UserGroupConfig* determineUserGroupByDayAndCount(double price, int days, int showsToday) const {
        return findFitting(price, days, showsToday);
    }

private:
    const UserGroupConfig* choose(AdShowType showType) const override;
};

/// "DynamicSetUserGroupDayHour": worth plays no part.
class AdDynamicSetUserGroupDayHourMethod : public AdUserGroupByDayMethod {
public:
    explicit AdDynamicSetUserGroupDayHourMethod(const json::Value& config)
        : AdUserGroupByDayMethod(config, {"AdDynamicSetUserGroupDayHourMethod"}) {}
    const UserGroupConfig* determineUserGroupByDayAndCount(int days, int showsToday) const;

private:
    const UserGroupConfig* choose(AdShowType showType) const override;
};

}  // namespace ad
