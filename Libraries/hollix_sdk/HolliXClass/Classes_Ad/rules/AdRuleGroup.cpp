/*
 * Reads one group of the rule file and evaluates its condition on demand. Both run under the
 * group's place, so mistakes that the parser or a condition reports meanwhile carry the group's
 * name. A mistake in the config doesn't end the reading.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRuleGroup.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/ConditionParser.h"

namespace ad {

// Members are initialized in the order of their declaration; `_place` is built from `_name` and
// must stay declared behind it.
AdRuleGroup::AdRuleGroup(const json::Value& config)
    : _name(config["name"].asText()),
      _namespace(config["namespace"].asText()),
      _place("group \"" + _name + "\""),
      _priority(config["priority"].asInt()) {
    constexpr char BadRuleSet[] = "AdRuleGroup config error, ruleSetName is not string";
    const mistakes::Place place(_place);
    mistakes::expect(config["name"].isText(), "AdRuleGroup config error, name is not string");
    mistakes::expect(config["ruleSets"].isList(), BadRuleSet);
    for (const json::Value& name : config["ruleSets"].asList()) {
        mistakes::expect(name.isText(), BadRuleSet);
        _ruleSets.push_back(name.asText());
    }
    mistakes::expect(config["condition"].isObject(), "AdRuleGroup config error, condition is not object");
    _condition = parseConfig(config["condition"]);
}

bool AdRuleGroup::evaluate() const {
    const mistakes::Place place(_place);
    return _condition->evaluate();
}

}  // namespace ad
