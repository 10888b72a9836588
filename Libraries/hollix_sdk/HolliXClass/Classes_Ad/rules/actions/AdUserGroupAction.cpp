/*
 * Picks the one user group method that a rule set configures and passes queries on to it. The
 * table Kinds pairs each config key with the function that builds its method. Both isIn and the
 * constructor search it through findKind, so they agree on which keys count. The method gets only
 * the part of the rule set under its own key.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/actions/AdUserGroupAction.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace ad {
namespace {

template <class Method>
std::shared_ptr<AdUserGroupMethod> make(const json::Value& config) {
    return std::make_shared<Method>(config);
}

struct Kind {
    const char* key;
    std::shared_ptr<AdUserGroupMethod> (*make)(const json::Value& config);
};

// The order decides: findKind returns the first key present, so a rule set with both SetUserGroup
// and SetUserGroupDayHour gets only the former.
constexpr Kind Kinds[] = {
    {"SetUserGroup", make<AdSetUserGroupMethod>},
    {"DynamicSetUserGroup", make<AdDynamicSetUserGroupMethod>},
    {"SetUserGroupDayHour", make<AdSetUserGroupDayHourMethod>},
    {"DynamicSetUserGroupDayHour", make<AdDynamicSetUserGroupDayHourMethod>},
};

const Kind* findKind(const json::Value& ruleSet) {
    for (const Kind& kind : Kinds)
        if (ruleSet.has(kind.key)) return &kind;
    return nullptr;
}

}  // namespace

bool AdUserGroupAction::isIn(const json::Value& ruleSet) {
    return findKind(ruleSet);
}

AdUserGroupAction::AdUserGroupAction(const json::Value& ruleSet) {
    mistakes::expect(ruleSet.isObject(), "AdUserGroupAction config error, not object");
    if (const Kind* kind = findKind(ruleSet))
        _method = kind->make(ruleSet[kind->key]);
    else
        mistakes::report("AdUserGroupAction config error, unknown user group type");
}

const UserGroupConfig* AdUserGroupAction::getUserGroupResult(AdShowType showType) const {
    return _method ? _method->getUserGroupResult(showType) : nullptr;
}

// No group gives an empty list, which a caller can't tell from a group without ids;
// getUserGroupResult keeps the two apart.
std::vector<std::string> AdUserGroupAction::getAdIdList(AdShowType showType) const {
    const UserGroupConfig* group = getUserGroupResult(showType);
    return group ? group->adIdList : std::vector<std::string>();
}

}  // namespace ad
