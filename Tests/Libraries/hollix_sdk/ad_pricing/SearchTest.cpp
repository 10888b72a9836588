/*
 * Checks the search for the best ladder piece by piece, without files or a launch. Two iterators
 * supply candidate ladders, LadderCosts rates them, and further helpers repair a ladder and step
 * through it. Small ranges are compared with a brute-force list of all subsets. Large ones are
 * checked only for count, spacing and coverage, since the candidates there are drawn by seed.
 */
#include <bit>

#include <gmock/gmock.h>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/ADSAIterator.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/AlgoReleaseCandidate.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"

namespace {

using namespace ad;
using Ladder = std::vector<int>;

// Uses the iterator up, so it takes a temporary. The second look at hasNext() checks that the end
// stays the end.
std::vector<Ladder> drain(ADSAIterator&& iterator) {
    std::vector<Ladder> lists;
    while (iterator.hasNext()) lists.push_back(iterator.getNextVector());
    EXPECT_FALSE(iterator.hasNext());
    return lists;
}

// Searches for a neighbouring pair that is too close, so an empty ladder and a single rung pass.
bool risesBy(const Ladder& ladder, int gap) {
    return std::ranges::adjacent_find(ladder, [=](int low, int high) { return high - low < gap; }) == ladder.end();
}

/// Tries every subset.
std::vector<Ladder> enumerate(int min, int max, int count, int gap) {
    std::vector<Ladder> lists;
    // Each bit stands for one position counted from min: with min 2, the subset 101 is {2, 4}. The
    // range has to be shorter than the 32 bits of the mask.
    for (unsigned subset = 0; subset < 1u << (max - min + 1); ++subset) {
        Ladder ladder;
        for (int position = min; position <= max && std::popcount(subset) == count; ++position)
            if (subset >> (position - min) & 1) ladder.push_back(position);
        if (!ladder.empty() && risesBy(ladder, gap)) lists.push_back(ladder);
    }
    // Counting up does not give the iterators' order: {3, 4} is subset 110 and comes before {2,
    // 5}, which is 1001.
    std::ranges::sort(lists);
    return lists;
}

TEST(Iterators, FewCandidatesComeOneByOne) {
    for (const int count : {1, 3, 7})
        for (int size = count; size <= 12 + count / 2; ++size) {
            // Rungs two apart need 2 * count - 1 positions, which is 13 for seven rungs. In a
            // shorter range ADSAIterator lets them be neighbours, while ADSAIterator_1 does so for
            // any size.
            const int gap = size >= 2 * count - 1 ? 2 : 1;
            EXPECT_EQ(drain(ADSAIterator(2, size + 1, count, 1000)), enumerate(2, size + 1, count, gap)) << size;
            EXPECT_EQ(drain(ADSAIterator_1(2, size + 1, count, 9999)), enumerate(2, size + 1, count, 1)) << size;
        }
    // If the range has fewer positions than rungs are wanted, the whole range is the only
    // candidate. A count of 0 gives none.
    EXPECT_EQ(drain(ADSAIterator(3, 5, 7, 1000)), (std::vector<Ladder>{{3, 4, 5}}));
    EXPECT_EQ(drain(ADSAIterator_1(3, 5, INT32_MAX, 1000)), (std::vector<Ladder>{{3, 4, 5}}));
    EXPECT_EQ(drain(ADSAIterator(0, 9, 0, 1000)).size(), 0u);
    EXPECT_EQ(drain(ADSAIterator_1(0, 9, 0, 1000)).size(), 0u);
    EXPECT_EQ(drain(ADSAIterator()), std::vector<Ladder>{arange(0, 30, 1)});
}

TEST(Iterators, OfManySomeAreDrawnBySeed) {
    // The lists together must touch every position from 1 to top, so that no part of the range is
    // left out of the draw.
    const auto expectDrawn = [](const std::vector<Ladder>& lists, size_t count, int gap, int top) {
        ASSERT_EQ(lists.size(), count);
        std::set<int> seen;
        for (const Ladder& ladder : lists) {
            EXPECT_TRUE(ladder.size() == 7 && risesBy(ladder, gap));
            seen.insert(ladder.begin(), ladder.end());
        }
        EXPECT_EQ(Ladder(seen.begin(), seen.end()), arange(1, top + 1, 1));
    };
    // Seven rungs two apart in 19 positions can be placed in 1716 ways, more than the limit of
    // 1000, so this range is already drawn from and not listed.
    expectDrawn(drain(ADSAIterator(1, 19, 7, 1000, 5)), 1000, 2, 19);
    expectDrawn(drain(ADSAIterator(1, 80, 7, 1000, 5)), 1000, 2, 80);
    expectDrawn(drain(ADSAIterator(1, 12, 7, 500, 5)), 500, 1, 11);
    expectDrawn(drain(ADSAIterator_1(1, 80, 7, 1000, 5)), 1000, 1, 79);
    EXPECT_EQ(drain(ADSAIterator(1, 30, 7, 9, 5)), drain(ADSAIterator(1, 30, 7, 9, 5)));
    EXPECT_NE(drain(ADSAIterator(1, 30, 7, 9, 5)), drain(ADSAIterator(1, 30, 7, 9, 6)));
    EXPECT_EQ(ADSAIterator::_comb(80, 79), 80);
    // The true number is far beyond 32 bits, and the result stops at the largest int.
    EXPECT_EQ(ADSAIterator::_comb(2000, 1000), INT32_MAX);
}

TEST(Ladders, CostWhatTheyEarn) {
    const std::vector<float> prices = {1, 2, 3, 4};
    const LadderCosts costs(prices, {0.9, 0.6, 0.3, 0.1});
    // A bid at or above the rung pays the rung's price, a lower one the price at the bottom, and
    // the share beyond the top is left out. For rung 1 that is (0.6 - 0.1) * 2 + (0.9 - 0.6) * 1 =
    // 1.3, negated because the search looks for the lowest cost.
    for (int d = 0; const double cost : {-0.8, -1.3, -1.2, -0.8})
        EXPECT_NEAR(costs._lambdaFunction_1(d++, 0, 3), cost, 1e-12);
    // Two rungs earn 0.2 * 3 + 0.3 * 2 + 0.3 * 1 = 1.5, more than any single one above.
    EXPECT_NEAR(costs._lambdaFunction_2(Ladder{1, 2}, 0, 3), -1.5, 1e-12);
    // Position 1 has the lowest cost of the four, and a range that is upside down gives -1.
    EXPECT_EQ(costs._oneResultMC(0, 3), 1);
    EXPECT_EQ(costs._oneResultMC(3, 2), -1);
    Ladder halved;
    costs._calculatRequestPricesIterative(halved, 0, 3, 2, 1);
    EXPECT_EQ(halved, (Ladder{0, 1, 2}));
}

struct Algorithm : AlgoReleaseCandidate {
    static Ladder valid(Ladder ladder, int min, int max) {
        _genValidResult(ladder, min, max);
        return ladder;
    }
};

TEST(Ladders, AreMadeToRiseAndWalkedFromTheMiddle) {
    // A rung that is not above the one before moves to the next position, giving 10, 18, 19, 20,
    // 21, 22, 23. What then exceeds the maximum is pushed back down from 20, which ends in 15 to
    // 20.
    EXPECT_EQ(Algorithm::valid({10, 18, 19, 19, 20, 20, 20}, 10, 20), (Ladder{10, 15, 16, 17, 18, 19, 20}));
    EXPECT_EQ(Algorithm::valid({5, 5, 6, 9, 9, 9, 12}, 5, 20), (Ladder{5, 6, 7, 9, 10, 11, 12}));
    EXPECT_EQ(Algorithm::valid({5, 5, 6, 9, 9, 9, 12}, 5, 11), arange(5, 12, 1));
    // An empty ladder becomes the fallback, which is not cut to the range.
    EXPECT_EQ(Algorithm::valid({}, 5, 11), (Ladder{4, 6, 8, 10, 15, 21, 27}));

    // The walk has ended when the next index is -1 or the place itself. Of seven rungs, fills lead
    // from 3 to 5 and 6, and failures from 3 to 1 and 0.
    Algorithm algorithm;
    for (const auto& [up, down] :
         {std::pair<Ladder, Ladder>{{1, 2, -1, 5, 6, 6, -1}, {0, 0, 0, 1, 0, 4, 5}}, {{0}, {0}}, {{-1, 1}, {0, 0}}})
        for (int length = int(up.size()), place = 0; place < length; ++place) {
            EXPECT_EQ(algorithm.getNextIndexWithSuccess(place, length), up[place]);
            EXPECT_EQ(algorithm.getNextIndexWithFailure(place, length), down[place]);
        }
}

TEST(Ladders, Arithmetic) {
    // Halves go to the even neighbour. As a double, 2.6f is slightly less than 2.6, and the two
    // round differently.
    for (const auto& [value, rounded] :
         {std::pair(2.5, 2), {3.5, 4}, {3.45, 2}, {3.55, 4}, {-2.5, -2}, {7.61, 8}, {2.6f, 2}, {2.6, 3}})
        EXPECT_EQ(Algorithm::_around(value), rounded) << value;
    EXPECT_EQ(rt_num2string(12345678, 0) + " " + rt_num2string(7, 3), "1.23457e+07 007");
    std::vector<double> sums = {1, 2, 3};
    Algorithm::_cumsum(sums);
    EXPECT_THAT(sums, testing::ElementsAre(1, 3, 6));
}

}  // namespace
