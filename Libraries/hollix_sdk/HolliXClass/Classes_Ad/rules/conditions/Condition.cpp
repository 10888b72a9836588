/*
 * Supplies what condition trees share: the operators' config names, the joining of child
 * conditions, and the comparison of a measured number with a configured one.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Condition.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"

namespace HollixSDK {

using enum OperatorType;

const std::map<std::string, OperatorType> kStringOperatorTypeMap = {
    {"EQ", EQ},
    {"NE", NE},
    {"GT", GT},
    {"GE", GE},
    {"LT", LT},
    {"LE", LE},
    {"IN", IN},
    {"NOTIN", NOTIN},
    {"CONTAINS", CONTAINS},
    {"NOTCONTAINS", NOTCONTAINS},
};

bool CompositeCondition::evaluate() const {
    // OR needs this line: any_of over no children is false, but a composite without children must
    // hold.
    if (_children.empty()) return true;
    if (_type == CompositeConditionType::AND) return std::ranges::all_of(_children, &Condition::evaluate);
    return _type == CompositeConditionType::OR && std::ranges::any_of(_children, &Condition::evaluate);
}

template <class Number>
bool compare(OperatorType operation, const Number& measured, const Number& configured) {
    // clang-format off
    switch (operation) {
        case EQ: return measured == configured;
        case NE: return measured != configured;
        case GT: return measured > configured;
        case GE: return measured >= configured;
        case LT: return measured < configured;
        case LE: return measured <= configured;
        // The name map also has the set and text operators, so a config can lead here. expect
        // reports the mistake and the comparison fails.
        default: return ad::mistakes::expect(false, "Unsupported operation for type");
    }
    // clang-format on
}

// The template's body is in this file alone, so a number type used elsewhere needs its own line
// here, or the program won't link.
template bool compare(OperatorType, const int&, const int&);
template bool compare(OperatorType, const double&, const double&);

}  // namespace HollixSDK
