#pragma once

#include <string>
#include <vector>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Condition.h"
#include "json/Value.h"

namespace ad {

/// One of the rule file's "groups": the players for whom its condition holds, and the rule sets that they get.
class AdRuleGroup {
public:
    explicit AdRuleGroup(const json::Value& config);

    std::string getName() const { return _name; }
    /// As the file has it; an empty one competes in "default".
    std::string getNamespace() const { return _namespace; }
    int getPriority() const { return _priority; }
    std::vector<std::string> getRuleSets() const { return _ruleSets; }
    /// What its mistakes are logged under.
    const std::string& getPlace() const { return _place; }

    bool evaluate() const;

private:
    std::string _name, _namespace, _place;
    int _priority;
    std::vector<std::string> _ruleSets;
    std::shared_ptr<HollixSDK::Condition> _condition;
};

}  // namespace ad
