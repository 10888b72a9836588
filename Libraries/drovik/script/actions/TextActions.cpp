// Script actions that work out texts and numbers. Most take the names of temporary variables.
#include <cmath>

#include "base/Chance.h"
#include "drovik/script/ScriptNumbers.h"
#include "drovik/script/actions/ActionStep.h"

namespace vorn {

// Compares, joins, searches and converts texts and does arithmetic for scripts, handing each
// result back as a return value. Text arguments are resolved through getLocalTreeString or
// getLocalTreeFloat, except in stringToFloat, which parses the very text it is given. A Step is
// opened only to report an unknown operation or a zero divisor, after which the method returns 0.
bool VornBehaviacTree::stringEqual(Text a, Text b) {
    return getLocalTreeString(a) == getLocalTreeString(b);
}

float VornBehaviacTree::stringLen(Text text) {
    // Counts bytes, not characters: a character that takes three bytes in UTF-8 adds 3.
    return static_cast<float>(getLocalTreeString(text).size());
}

std::string VornBehaviacTree::stringLink(Text a, Text b) {
    // The operands of + have no fixed order of evaluation, so a is read in a statement of its own
    // to come before b.
    const std::string first = getLocalTreeString(a);
    return first + getLocalTreeString(b);
}

std::string VornBehaviacTree::stringLinkMoreOperator(Text a, Text b, Text c, Text d, Text e) {
    std::string all;
    for (const auto* name : {&a, &b, &c, &d, &e}) all += getLocalTreeString(*name);
    return all;
}

bool VornBehaviacTree::findSubString(Text text, Text part) {
    const std::string whole = getLocalTreeString(text);
    // An empty part is found at position 0, so the answer is then true, even for an empty text.
    return whole.find(getLocalTreeString(part)) != whole.npos;
}

float VornBehaviacTree::stringToFloat(Text literal) {
    return drovik::textToFloat(literal);
}

std::string VornBehaviacTree::floatToString(float value) {
    return drovik::floatToText(value);
}

std::string VornBehaviacTree::floatFormat(float value, int decimals) {
    return drovik::floatToText(value, decimals);
}

float VornBehaviacTree::numberOperator(Text number, int operation) {
    using Function = float (*)(float);
    // clang-format off
    static constexpr Function Functions[] = {
        [](float x) { return std::abs(x); },   [](float x) { return std::floor(x); }, [](float x) { return std::ceil(x); },
        [](float x) { return std::sqrt(x); },  [](float x) { return std::sin(x); },   [](float x) { return std::cos(x); },
        [](float x) { return std::tan(x); },   [](float x) { return std::asin(x); },  [](float x) { return std::acos(x); },
        [](float x) { return std::atan(x); },  [](float x) { return std::log(x); },   [](float x) { return std::log10(x); },
        [](float x) { return std::exp(x); },   [](float x) { return float(std::pow(10.0, double(x))); },
    };
    // clang-format on
    const float value = getLocalTreeFloat(number);
    // The operation is an index into the table, so the order of its entries must not change: 0 is
    // abs, 3 is sqrt, 13 is ten to the power of x. Here -1 and 14 are refused. Inputs outside a
    // function's domain are not caught: sqrt of -1 gives NaN.
    if (operation >= 0 && size_t(operation) < std::size(Functions)) return Functions[operation](value);
    Step(*this).error.set(QuiverErrorInfo::Script, "数学处理类型[%d]，我不认识", operation);
    return 0;
}

float VornBehaviacTree::numModOperator(Text dividend, Text divisor) {
    const float a = getLocalTreeFloat(dividend), b = getLocalTreeFloat(divisor);
    // The result takes the sign of the dividend, and fractions are kept: -7 and 3 give -1, 5.5 and
    // 2 give 1.5.
    if (b != 0) return std::fmod(a, b);
    Step(*this).error.set(QuiverErrorInfo::Script, "被除数不能是0，亲");
    return 0;
}

std::string VornBehaviacTree::numRandOperator(Text number) {
    // Draws no random number: it adds a half and converts to an integer, so 2.6 becomes 3.1 and
    // then "3".
    return std::to_string(engine::Value(double(getLocalTreeFloat(number)) + 0.5).asInt());
}

float VornBehaviacTree::randOperator(Text a, Text b) {
    const float first = getLocalTreeFloat(a), second = getLocalTreeFloat(b);
    // The bounds may come in either order. minmax returns references, so both values must be named
    // variables that outlive low and high.
    const auto [low, high] = std::minmax(first, second);
    return base::chance::between(low, high);
}

}  // namespace vorn
