/*
 * Checks how Arabic letters are replaced by their joined forms and how lines are turned round for
 * drawing from left to right. CArabicReshaper picks the forms and leaves the text in reading
 * order, so its cases can be read from the first letter on. CArabicTransformer gives the joined
 * text with the order within each line reversed as well.
 */
#include <gtest/gtest.h>

#include "base/Utf8.h"
#include "text/arabic/CArabicReshaper.h"
#include "text/arabic/CArabicTransformer.h"

namespace {

// Both conversions are dereferenced unchecked, so the text must be valid Unicode.
std::u32string transformed(std::u32string_view text) {
    return *base::toCodePoints(CArabicTransformer::TransformToString(*base::toUtf8(text)));
}

}  // namespace

TEST(Arabic, LettersJoin) {
    const auto reshape = [](std::u32string_view text) { return CArabicReshaper().reshape(text); };
    struct Case {
        std::u32string_view text, joined;
    };
    for (const auto& [text, joined] : {
             // A mark with no letter before it is dropped, as in the case of U+064E followed by
             // beh. The invisible joiner U+200D makes a lone beh take its initial form U+FE91, and
             // two of them before lam give the middle form U+FEE0.
             Case{U"", U""},
             Case{U"\u0628\u0627", U"\uFE91\uFE8E"},                          // beh, alef
             Case{U"\u0627\u0628", U"\uFE8D\uFE8F"},                          // alef joins with nothing behind it
             Case{U"\u0644\u0627", U"\uFEFB"},                                // lam and alef become one
             Case{U"\u0628\u0644\u0627", U"\uFE91\uFEFC"},                    // … also at the end of a word
             Case{U"\u0627\u0644\u0644\u0647", U"\uFDF2"},                    // the longest wins
             Case{U"\u0628\u0646\u064E\u062A", U"\uFE91\u064E\uFEE8\uFE96"},  // a mark moves to the letter before
             Case{U"\u0628\u064E", U"\u064E\uFE8F"},
             Case{U"\u064E\u0628", U"\uFE8F"},
             Case{U"\u0628\u200D", U"\uFE91"},                    // joined with nothing to see
             Case{U"\u200D\u200D\u0644\u0627", U"\uFEE0\uFE8E"},  // too late for one letter
             Case{U"a\u0628 1", U"a\uFE8F 1"},
         }) {
        EXPECT_EQ(reshape(text), joined) << *base::toUtf8(text);
    }
}

TEST(Arabic, EachSwitchChangesItsRule) {
    struct Case {
        const char* flipped;
        std::u32string_view text, joined;
    };
    for (const auto& [flipped, text, joined] : {
             Case{"delete_harakat", U"\u0628\u064E", U"\uFE8F"},
             Case{"shift_harakat_position", U"\u0628\u064E\u0651", U"\uFE8F\u064E\u0651"},
             Case{"delete_tatweel", U"\u0644\u0640\u0627", U"\uFEFB"},
             Case{"support_zwj", U"\u0628\u200D", U"\uFE8F"},
             Case{"use_unshaped_instead_of_isolated", U"\u0628\u0627\u0628", U"\uFE91\uFE8E\u0628"},
             Case{"support_ligatures", U"\u0644\u0627", U"\uFEDF\uFE8E"},
             Case{"ARABIC LIGATURE LAM WITH MEEM", U"\u0644\u0645\u0628", U"\uFCCC\uFE90"},
         }) {
        auto switches = CReshaperConfig::autoConfig();
        // Flipping works whatever the default is, so each expected text shows the setting that is
        // not the default. A misspelt name would throw in at().
        switches.at(flipped) ^= true;
        EXPECT_EQ(CArabicReshaper(switches).reshape(text), joined) << flipped;
    }
}

TEST(Arabic, LinesRunFromRightToLeftAndStayInOrder) {
    // "ba 12" and below it "ab".
    EXPECT_EQ(transformed(U"\u0628\u0627 12\n\u0627\u0628"), U"12 \uFE8E\uFE91\n\uFE8F\uFE8D");
    // Brackets are swapped as well as moved, so that they still enclose the letter after the
    // reversal.
    EXPECT_EQ(transformed(U"(\u0628) Hi"), U"Hi (\uFE8F)");
}

TEST(Arabic, LongTextsKeepEveryLetter) {
    std::u32string text;
    for (int i = 0; i < 5000; ++i) text += U"\u0628";
    const std::u32string result = transformed(text);
    EXPECT_EQ(result.size(), text.size());
    // All letters join into one word. Reversed, it starts with the final form U+FE90 and ends with
    // the initial form U+FE91.
    EXPECT_EQ(result.front(), U'\uFE90');
    EXPECT_EQ(result.back(), U'\uFE91');
}
