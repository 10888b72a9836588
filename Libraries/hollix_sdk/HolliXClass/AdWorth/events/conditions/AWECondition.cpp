/*
 * Builds a tree from nested objects and asks it about an event. create makes a node and _init
 * fills it, calling create again for each nested combination and AWESingleCondition::create for
 * the rest. getResult then walks the children in the order they were added.
 */
#include "hollix_sdk/HolliXClass/AdWorth/events/conditions/AWECondition.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/AdWorth/events/Readers.h"

namespace ad::event {

namespace {

bool namesCombination(const std::string& name) {
    // Names such as "and1" and "and2" let one object hold several groups. "or" must match whole,
    // so "or2" is taken for a leaf's type.
    return name == "or" || name.starts_with("and");
}

}  // namespace

base::RefPtr<AWECombinedCondition> AWECombinedCondition::create(const std::string& name, const json::Object& members) {
    const auto combination = base::make<AWECombinedCondition>();
    combination->_init(name, members);
    return combination;
}

base::RefPtr<AWECombinedCondition> AWECombinedCondition::ofMember(std::string_view key, const json::Object& object) {
    const json::Value* members = findMember(object, key);
    return members ? create("and", members->asObject()) : nullptr;
}

void AWECombinedCondition::_init(const std::string& name, const json::Object& members) {
    if (!namesCombination(name)) report("【AWE】无法识别的逻辑运算符！", name);
    // A name that is no combination is reported, yet treated like "and".
    _needsAll = name != "or";
    for (const auto& [key, member] : members) {
        if (namesCombination(key))
            _children.push_back(create(key, member.asObject()));
        else
            _children.push_back(AWESingleCondition::create(key, member.asObject()));
    }
}

bool AWECombinedCondition::getResult(const AdWorthEvent* event) {
    const auto holds = [event](const auto& child) { return child->getResult(event); };
    // Without children "and" holds and "or" doesn't. Children after the one that decides aren't
    // asked, so they change no stored worth.
    return _needsAll ? std::ranges::all_of(_children, holds) : std::ranges::any_of(_children, holds);
}

void AWESingleCondition::_initOperator(AWERelationalOperator& relation, const json::Object& parameters) {
    constexpr const char* Names[] = {"EQ", "NE", "GT", "GE", "LT", "LE"};
    const json::Value* text = findMember(parameters, "relp", Required);
    if (!text) return;
    const auto type = named<AWERelationalOprType>(Names, text->asText(), "【AWE】无法识别的关系操作符类型！");
    relation.type = type.value_or(relation.type);
}

}  // namespace ad::event
