/*
 * Builds one condition from a config and a row of the table of leaves, then tests it against a
 * measured number. The row's operand decides how "value" is read and whether an operator is wanted
 * too. A failed check is reported under the row's prefix. The measuring function gets the leaf
 * itself, through which it can ask for the format or count read here.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/Leaves.h"

#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/conditions/LeafKinds.h"

namespace ad {
namespace {

std::string showTypeKeyOf(const LeafKind& kind) {
    return kind.further == LeafKind::AdShowTypeKey ? "adShowType" : "show_type";
}

}  // namespace

LeafCondition::LeafCondition(const LeafKind& kind, const json::Value& config) : _kind(kind) {
    const json::Value& value = config["value"];
    // A flag never reaches readComparison: its operator stays EQ, so with true it holds when the
    // measure is 1.
    if (kind.operand == LeafKind::Flag) {
        expect(value.isBool(), "value is not bool");
        _value = value.asBool();
    } else if (kind.operand == LeafKind::Groups) {
        expect(value.isList(), "value is not array");
        // Members that are no numbers are passed over without a message.
        for (const json::Value& group : value.asList())
            if (group.isNumber()) _groups.insert(group.asInt());
    } else {
        expect(value.isNumber(), "value is not number");
        _value = kind.operand == LeafKind::Worth ? value.asNumber() : value.asInt();
        readComparison(config);
    }
}

bool LeafCondition::evaluate() const {
    const LeafKind::Measured measured = _kind.measure(*this);
    if (!measured) return false;
    // The measure is cut to a whole number before the lookup, so 2.0 finds group 2.
    if (_kind.operand == LeafKind::Groups) return _groups.contains(int(*measured));
    return HollixSDK::compare(_operator, *measured, _value);
}

bool LeafCondition::expect(bool holds, std::string_view what) const {
    return mistakes::expect(holds, _kind.prefix, what);
}

void LeafCondition::readComparison(const json::Value& config) {
    const json::Value& operation = config["operator"];
    expect(operation.isText(), "operator is not string");
    if (_kind.further == LeafKind::ShowCount) {
        expect(config["showCount"].isNumber(), "showCount is not number");
        _showCount = config["showCount"].asInt();
    }
    if (_kind.further == LeafKind::None || _kind.further == LeafKind::ShowCount) {
        readOperator(operation);
        return;
    }

    // Of operator and format, the second is read only when the first is good.
    const json::Value& showType = config[showTypeKeyOf(_kind)];
    expect(showType.isText(), showTypeKeyOf(_kind) + " is not string");
    if (_kind.further == LeafKind::ShowTypeFirst) {
        if (readShowType(showType)) readOperator(operation);
    } else if (readOperator(operation)) {
        readShowType(showType);
    }
}

bool LeafCondition::readOperator(const json::Value& name) {
    const auto operation = findNamed(HollixSDK::kStringOperatorTypeMap, name.asText());
    // An unknown name leaves the default EQ standing.
    _operator = operation.value_or(_operator);
    return expect(operation.has_value(), "invalid operator");
}

bool LeafCondition::readShowType(const json::Value& name) {
    auto showType = findNamed(kStringAdShowTypeMap, name.asText());
    // For these kinds a name that stands for Unknown is as bad as none, and readComparison then
    // leaves the operator unread.
    if (_kind.further == LeafKind::ShowTypeFirst && showType == AdShowType::Unknown) showType.reset();
    _showType = showType.value_or(_showType);
    return expect(showType.has_value(), "invalid " + showTypeKeyOf(_kind));
}

}  // namespace ad
