/*
 * Pins down the exact results of the text, duration and drawing helpers, above all for empty,
 * incomplete and out-of-range input.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "base/Chance.h"
#include "base/Clock.h"
#include "vorn_utils/QCore/Draws.h"
#include "vorn_utils/QCore/LevelKinds.h"
#include "vorn_utils/QCore/texts/Texts.h"
#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"
#include "vorn_utils/QCore/time/Durations.h"

using namespace vornutils;
using Pieces = std::vector<std::string>;

TEST(Texts, EachSplitterHasItsRule) {
    struct Case {
        const char* text;
        Pieces split, all;
        std::vector<int> numbers;
    };
    // splitString drops a last empty piece and parseAsStringList keeps it, so "1,2x," gives two
    // pieces or three. parseAsIntList follows the latter and reads leading digits, with 0 where
    // there are none: 1, 2, 0.
    const Case cases[] = {
        {"", {}, {""}, {0}},
        {",", {""}, {"", ""}, {0, 0}},
        {"a,,b", {"a", "", "b"}, {"a", "", "b"}, {0, 0, 0}},
        {",a", {"", "a"}, {"", "a"}, {0, 0}},
        {"1,2x,", {"1", "2x"}, {"1", "2x", ""}, {1, 2, 0}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.text);
        Pieces split;
        splitString(c.text, split, ",");
        EXPECT_EQ(split, c.split);
        EXPECT_EQ(parseAsStringList(c.text, ","), c.all);
        EXPECT_EQ(parseAsIntList(c.text), c.numbers);
    }
    EXPECT_EQ(parseAsStringList("a||b", "||"), (Pieces{"a", "b"}));
    using Pairs = std::vector<std::pair<std::string, std::string>>;
    // The first colon parts key from value; a piece without one is both, and a repeated key stays
    // as a second entry.
    EXPECT_EQ(parseAsPairStringList("a:1,x,a:b:c"), (Pairs{{"a", "1"}, {"x", "x"}, {"a", "b:c"}}));
    EXPECT_EQ(parseAsPairList("3:1.5|x", "|")[0].second.asFloat(), 1.5f);
}

TEST(Texts, Durations) {
    // 1d2h30m15 is 86400 + 7200 + 1800 + 15. Digits without a unit are seconds, and a unit without
    // digits adds nothing.
    for (const auto& [text, seconds] : {std::pair("1d2h30m15", 95415),
                                        {"1d2h30m15s", 95415},
                                        {"45m", 2700},
                                        {"1d", 86400},
                                        {"2h", 7200},
                                        {"90", 90},
                                        {"0", 0},
                                        {"h5", 5},
                                        {"", 0}}) {
        EXPECT_EQ(parseStringAsTime(text), seconds) << text;
    }
    struct Case {
        int seconds;
        const char *plain, *hours, *padded;
    };
    // 3725 s are 62 min 5 s or 1 h 2 min 5 s. Negative time shows as zero, and 90000 s, a day and
    // an hour, read the same in all three styles.
    for (const Case& c : {Case{3725, "62:05", "1:02:05", "01:02:05"},
                          {65, "01:05", "01:05", "00:01:05"},
                          {59, "00:59", "00:59", "00:00:59"},
                          {-5, "00:00", "00:00", "00:00:00"},
                          {90000, "1d 1h", "1d 1h", "1d 1h"}}) {
        EXPECT_EQ(formatCountdown(c.seconds, false, false), c.plain);
        EXPECT_EQ(formatCountdown(c.seconds, true, false), c.hours);
        EXPECT_EQ(formatCountdown(c.seconds, true, true), c.padded);
    }
    // Sets 21 December 2026, 23:00 local time, as tm counts months from 0 and years from 1900; the
    // late hour must still belong to that day.
    base::clock::step(base::clock::fromLocal({.tm_hour = 23, .tm_mday = 21, .tm_mon = 11, .tm_year = 126}));
    EXPECT_EQ(getLocalToday(), 20808);
    EXPECT_EQ(getDayNumber(2025, 27, 31), getDayNumber(2027, 3, 31)) << "Rounds of the cat's task count as months.";
    base::clock::run();
}

TEST(Texts, UrlEncoding) {
    for (const auto& [plain, encoded] : {std::pair("a b&c=d~e", "a+b%26c%3Dd~e"), {"é", "%C3%A9"}, {"", ""}}) {
        EXPECT_EQ(UrlEncodeHelper::url_encode(plain), encoded);
        EXPECT_EQ(UrlEncodeHelper::url_decode(encoded), plain);
    }
    // Lower-case hex digits are read too, and an escape cut short stays as it stands.
    EXPECT_EQ(UrlEncodeHelper::url_decode("%2f%2F%4"), "//%4");
}

TEST(Draws, FollowTheWeights) {
    base::chance::seed(1);
    std::vector<int> drawn(4);
    for (int i = 0; i < 4000; ++i) ++drawn[size_t(randomIndexByRatio({1, 0, 3, 0}))];
    // A weight of 0 must not be drawn at all; of 4000 draws, three in four, or 3000, should fall
    // to the weight 3.
    EXPECT_EQ(drawn[1] + drawn[3], 0);
    EXPECT_NEAR(drawn[2], 3000, 150);
    EXPECT_EQ(randomIndexByRatio({}), 0);
    EXPECT_EQ(randomInt(5, 5), 5);
    EXPECT_EQ(randomInt(5, 1), 5);
    EXPECT_EQ(getGTLevel(kGTLevelType(2), 5), -9005);
}
