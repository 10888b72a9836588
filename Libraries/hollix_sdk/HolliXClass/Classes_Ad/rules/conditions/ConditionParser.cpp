/*
 * Builds the condition tree from a group's config. parseConfig and parseComposite call each other
 * down through nested "and" and "or" entries, and other types are made by the creators in
 * kConditionFactoryMap, which get the whole entry.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/ConditionParser.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Leaves.h"

using namespace HollixSDK;

namespace ad {
namespace {

std::shared_ptr<Condition> parseComposite(CompositeConditionType type, const json::Value& config) {
    auto composite = std::make_shared<CompositeCondition>(type);
    // The children keep the config's order, in which they are later asked. parseConfig never
    // returns null, so the composite can call each child without a check.
    for (const json::Value& child : config["conditions"].asList()) composite->addCondition(parseConfig(child));
    return composite;
}

}  // namespace

std::shared_ptr<Condition> parseConfig(const json::Value& config) {
    mistakes::expect(config.isObject(), "AdRuleGroupCondition config error, not object");
    // This comes before the check of the type, so an empty object counts as no condition and not
    // as a mistake.
    if (config.asObject().empty()) return std::make_shared<TrueCondition>();

    mistakes::expect(config["type"].isText(), "AdRuleGroupCondition config error, type is not string");
    const std::string& type = config["type"].asText();
    if (type == "and") return parseComposite(CompositeConditionType::AND, config);
    if (type == "or") return parseComposite(CompositeConditionType::OR, config);
    if (const auto leaf = kConditionFactoryMap.find(type); leaf != kConditionFactoryMap.end())
        return leaf->second(config);

    mistakes::report("AdRuleGroupCondition config error, invalid type");
    // Fails closed: under "and" an unknown type keeps the whole entry from holding, while under
    // "or" its siblings can still decide.
    return std::make_shared<FalseCondition>();
}

}  // namespace ad
