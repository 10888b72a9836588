#pragma once

#include <memory>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/UserGroups.h"

namespace ad {

/// The player's user group, whose layers a "Grouping" pool requests when there is no set piece.
class AdUserGroupAction {
public:
    /// Whether the rule set has one of the four methods.
    static bool isIn(const json::Value& ruleSet);
    /// Takes the whole rule set, and of several methods the first in the order of UserGroups.h.
    explicit AdUserGroupAction(const json::Value& ruleSet);

    /// Null for none. It lives as long as the action.
    const UserGroupConfig* getUserGroupResult(AdShowType showType) const;
    std::vector<std::string> getAdIdList(AdShowType showType) const;

private:
    std::shared_ptr<AdUserGroupMethod> _method;
};

}  // namespace ad
