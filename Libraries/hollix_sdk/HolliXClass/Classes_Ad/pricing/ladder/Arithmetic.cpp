/*
 * Pads a number's text: 2.5 at width 5 becomes 002.5, and longer text stays whole.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"

#include <algorithm>

#include "base/Texts.h"

std::string ad::rt_num2string(double value, int width) {
    const std::string text = base::format("%g", value);
    return std::string(std::max(0, width - int(text.size())), '0') + text;
}
