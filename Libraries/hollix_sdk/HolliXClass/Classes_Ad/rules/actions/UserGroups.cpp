/*
 * Puts the player into one of the groups that a config lists, by the worth of their shows, the day
 * and the count of shows. The base constructor reads the formats and the groups, after which some
 * derived constructors sort the groups or collect their last days. A query must pass the format
 * check in getUserGroupResult before it reaches the subclass's choose. Results point into _groups,
 * so that vector must not change once construction is over.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/UserGroups.h"

#include <algorithm>
#include <cmath>
#include <functional>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Layers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/Reading.h"

namespace ad {
namespace {

using player::shows;

constexpr float OutstandingWorth = 300;

float getFirstWorth() {
    return shows().getMaxPriceOfBeginAdShow(AdShowType::Interstitial, 3);
}

UserGroupConfig readGroup(const json::Value& config) {
    UserGroupConfig group{config["ecpm"].asNumber(), config["group"].asText(), layers::read(config["value"]),
                          config["day"].asInt(-1)};
    // Ends that are not numbers are left out, so a pair with one bad end shrinks to a single
    // number, which fitsCount takes as no limit.
    for (const json::Value& end : config["count"].asList())
        if (end.isNumber()) group.count.push_back(end.asInt());
    return group;
}

// Both ends belong to the range, and -1 as the upper end leaves it open: [2, 5] takes 2 to 5, and
// [6, -1] takes 6 and more.
bool fitsCount(const std::vector<int>& range, int count) {
    return range.size() < 2 || (count >= range[0] && (range[1] == -1 || count <= range[1]));
}

}  // namespace

AdUserGroupMethod::AdUserGroupMethod(const json::Value& config, const Reader& reader) {
    mistakes::expect(config.isObject(), reader.name, "not object");
    initSupportedAdShowTypes(config["adShowType"], reader);
    initGroups(config["groups"], reader);
}

void AdUserGroupMethod::initSupportedAdShowTypes(const json::Value& names, const Reader& reader) {
    mistakes::expect(names.isList(), reader.name, "adShowType is not array");
    _showTypes =
        readNames(names.asList(), kStringAdShowTypeMap, std::string(reader.name) + " config error, invalid adShowType");
}

void AdUserGroupMethod::initGroups(const json::Value& groups, const Reader& reader) {
    mistakes::expect(groups.isList(), reader.name, "groups is not array");
    for (const json::Value& group : groups.asList()) {
        mistakes::expect(group.isObject(), reader.name, "group is not object");
        mistakes::expect(group["ecpm"].isNumber(), reader.name, reader.badEcpm);
        mistakes::expect(group["group"].isText(), reader.name, "group name is not string");
        mistakes::expect(group["value"].isList(), reader.name, "group value is not array");
        // The checks above only report, and the group is kept either way. The config's order is
        // kept too, on which the methods that take the first match depend.
        _groups.push_back(readGroup(group));
    }
}

const UserGroupConfig* AdUserGroupMethod::getUserGroupResult(AdShowType showType) const {
    return _showTypes.contains(showType) ? choose(showType) : nullptr;
}

// ---- By worth

AdSetUserGroupMethod::AdSetUserGroupMethod(const json::Value& config)
    : AdUserGroupMethod(config, {"AdSetUserGroupMethod"}) {
    // Dearest first, as determineUserGroup needs. The stable sort leaves groups of equal worth in
    // the config's order, so the earlier one wins.
    std::ranges::stable_sort(_groups, std::greater(), &UserGroupConfig::ecpm);
}

// With groups at 50, 20 and 5, a price of 30 passes over 50 and gets 20. A price of 2 reaches none
// and gets the last, 5. Null comes only from an empty list.
const UserGroupConfig* AdSetUserGroupMethod::determineUserGroup(double price) const {
    for (const UserGroupConfig& group : _groups)
        if (group.ecpm <= price) return &group;
    return _groups.empty() ? nullptr : &_groups.back();
}

const UserGroupConfig* AdSetUserGroupMethod::choose(AdShowType showType) const {
    return determineUserGroup(getFirstWorth());
}

bool AdDynamicSetUserGroupMethod::shouldUseDynamicGroup() const {
    // The worth must exceed the bound: a best show of exactly 300 does not count.
    return shows().getHistoryMaxPriceOfAdShow(AdShowType::Interstitial) > OutstandingWorth;
}

const UserGroupConfig* AdDynamicSetUserGroupMethod::choose(AdShowType showType) const {
    // These groups are not sorted, so the front is the first in the config and not the dearest.
    return shouldUseDynamicGroup() && !_groups.empty() ? &_groups.front() : nullptr;
}

// ---- By day

AdUserGroupByDayMethod::AdUserGroupByDayMethod(const json::Value& config, const Reader& reader)
    : AdUserGroupMethod(config, reader) {
    for (const UserGroupConfig& group : _groups) {
        // emplace leaves an entry that exists alone and returns it, so each name ends up with the
        // largest of its days: 1, 2 and 3 give 3.
        int& last = _maxDays.emplace(group.group, group.day).first->second;
        last = std::max(last, group.day);
    }
}

int AdUserGroupByDayMethod::getMaxDayInGroup(const std::string& name) const {
    return findNamed(_maxDays, name).value_or(1);
}

bool AdUserGroupByDayMethod::fitsDay(const UserGroupConfig& group, int days) const {
    // The player's day is capped at the name's last day. If that is 3, day 5 counts as 3 and fits
    // the group for day 3, while day 2 fits only the group for day 2. A group with day -1 fits on
    // any day.
    return group.day == -1 || group.day == std::min(days, getMaxDayInGroup(group.group));
}

// Where several groups fit, the first in the config wins, so their order matters. Unlike
// determineUserGroup, this has no cheapest group to fall back on.
const UserGroupConfig* AdUserGroupByDayMethod::findFitting(double price, int days, int showsToday) const {
    for (const UserGroupConfig& group : _groups)
        if (group.ecpm <= price && fitsDay(group, days) && fitsCount(group.count, showsToday)) return &group;
    return nullptr;
}

const UserGroupConfig* AdSetUserGroupDayHourMethod::choose(AdShowType showType) const {
    // The worth is that of interstitials whatever format is asked for, but today's count is that
    // of the asked format.
    return determineUserGroupByDayAndCount(getFirstWorth(), shows().queryAdShowDays(),
                                           shows().queryAdShowCountInDay(showType));
}

const UserGroupConfig* AdDynamicSetUserGroupDayHourMethod::determineUserGroupByDayAndCount(int days,
                                                                                           int showsToday) const {
    // No finite worth exceeds infinity, so the price test in findFitting lets each such group
    // through, and day and count decide.
    return findFitting(INFINITY, days, showsToday);
}

const UserGroupConfig* AdDynamicSetUserGroupDayHourMethod::choose(AdShowType showType) const {
    return determineUserGroupByDayAndCount(shows().queryAdShowDays(), shows().queryAdShowCountInDay(showType));
}

}  // namespace ad
