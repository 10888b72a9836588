/*
 * Checks how numbers, UTF-8 and Base64 are read from texts, forgiving in some functions and strict
 * in others.
 */
#include <gtest/gtest.h>

#include "base/Numbers.h"
#include "base/Packing.h"
#include "base/Utf8.h"
#include "base/WholeNumber.h"

using namespace base;

TEST(Numbers, ReadTheStartOfAText) {
    // Reading stops at the first character that does not fit: 1e3 is 1000 as a number but 1 as an
    // integer, which knows no exponent. A text that starts with no number gives 0, and a number
    // too large is held at the limit of its type.
    struct {
        const char* text;
        double number;
        int64_t integer;
    } cases[] = {{"12", 12, 12},   {" -3.5kg", -3.5, -3},
                 {"+7", 7, 7},     {"", 0, 0},
                 {"abc", 0, 0},    {"1e3", 1000, 1},
                 {".5", 0.5, 0},   {"-", 0, 0},
                 {"1e-999", 0, 1}, {"  ", 0, 0},
                 {"+-1", 0, 0},    {"0x10", 0, 0},
                 {"1,5", 1, 1},    {"-1e999", std::numeric_limits<double>::lowest(), -1}};
    for (const auto& row : cases) {
        EXPECT_EQ(leadingNumber(row.text), row.number) << row.text;
        EXPECT_EQ(leadingInteger(row.text), row.integer) << row.text;
    }
    EXPECT_EQ(leadingInteger("99999999999999999999"), std::numeric_limits<int64_t>::max());
}

TEST(Numbers, AreWholeTextsOrNone) {
    EXPECT_EQ(wholeNumber<float>("-0.1"), -0.1f);
    EXPECT_EQ(wholeNumber<int>("12"), 12);
    // No blank, plus sign or unit is let through, and 1e99 is too large for a float.
    for (const char* text : {"", " 1", "+1", "1 ", "1m", "0x1", "1e99"}) {
        EXPECT_FALSE(wholeNumber<float>(text)) << text;
        EXPECT_FALSE(wholeNumber<int>(text)) << text;
    }
}

TEST(Utf8, ThereAndBack) {
    const std::string text = "aé中😀";
    const auto points = toCodePoints(text);
    ASSERT_TRUE(points);
    EXPECT_EQ(*points, U"aé中😀");
    EXPECT_EQ(toUtf8(*points), text);
}

TEST(Utf8, RefusesAndMendsBrokenText) {
    // In turn: a byte that UTF-8 never uses, a sequence cut short, an overlong zero, a surrogate,
    // a stray continuation byte and a code point beyond U+10FFFF.
    for (const char* broken : {"\xff", "\xe4\xb8", "\xc0\x80", "\xed\xa0\x80", "a\x80", "\xf5\x80\x80\x80"}) {
        EXPECT_FALSE(toCodePoints(broken));
        EXPECT_TRUE(toCodePoints(mendUtf8(broken)));
    }
    EXPECT_EQ(mendUtf8("a\xffz"), "a\uFFFDz");
    EXPECT_FALSE(toUtf8(U"\xD800"));
}

TEST(Packing, Base64) {
    for (const auto& [bytes, text] : std::map<std::string, std::string>{
             {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foobar", "Zm9vYmFy"}}) {
        EXPECT_EQ(toBase64(bytes), text);
        EXPECT_EQ(fromBase64(text), bytes);
    }
    // Wrong padding, a lone character, a foreign character and text after the padding.
    for (const char* bad : {"Zg=", "Z", "Zm9v!A==", "Zg==Zg=="}) EXPECT_FALSE(fromBase64(bad)) << bad;
}
