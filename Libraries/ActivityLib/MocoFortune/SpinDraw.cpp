/*
 * Draws a spin in two stages: first how many symbols are alike, then which ones, with weights that
 * depend on that number. The three are shuffled at the end, so their order in the draw doesn't
 * show on the reels. A stored count of spins without three alike forces such a result when it
 * reaches the configured limit.
 */
#include "ActivityLib/MocoFortune/SpinDraw.h"

#include <numeric>
#include <random>

#include "base/Chance.h"
#include "base/Log.h"
#include "base/Numbers.h"

namespace actlib {

namespace {

/// The draws of one spin.
class Dice {
public:
    /// From 0 to below the bound.
    float below(float bound) { return bound * (float(_generator() - 1) / 2147483648.f); }

private:
    // Seeded once per spin, so all its weighted draws follow one sequence.
    std::minstd_rand _generator{base::chance::bits()};
};

/// The symbols that are left to draw from, in their order.
class Symbols {
public:
    Symbols(const MocoConf& conf, int outcome) {
        for (int symbol = 1; symbol <= conf.getJackPotTotalType(); ++symbol)
            _left.push_back({symbol, conf.getPro(outcome, symbol)});
    }

    float weight() const {
        return std::accumulate(_left.begin(), _left.end(), 0.f, [](float sum, Entry e) { return sum + e.weight; });
    }
    // The list is built in ascending order and erasing keeps it so, which makes the front the
    // smallest.
    int smallest() const { return _left.empty() ? 0 : _left.front().symbol; }

    /// Takes out the first whose running total is enough. 0 when none is.
    int takeFirst(const auto& isEnough) {
        // With weights 10, 20 and 70 the running totals are 10, 30 and 100, so a point of 25 takes
        // the second symbol. Taking it out keeps it from being drawn again in the same spin.
        float total = 0;
        const auto found = std::ranges::find_if(_left, [&](Entry e) { return isEnough(total += e.weight); });
        if (found == _left.end()) return 0;
        const int symbol = found->symbol;
        _left.erase(found);
        return symbol;
    }
    int takeAt(float point) {
        return takeFirst([point](float total) { return point < total; });
    }
    // The weight is summed anew, so a later draw spans only the symbols still left.
    int take(Dice& dice) { return takeAt(dice.below(weight())); }

private:
    struct Entry {
        int symbol;
        float weight;
    };
    std::vector<Entry> _left;
};

int drawOutcome(const MocoConf& conf, bool forced, Dice& dice) {
    const float one = conf.getPro(1), two = one + conf.getPro(2), all = two + conf.getPro(3);
    // Chances of 0.5, 0.3 and 0.2 give limits of 50, 80 and 100, so a point of 60 means two alike.
    // The point is drawn even when the result is forced.
    const float point = dice.below(float(100.0 * all));
    base::log::debug("events", "[moco]:rand=%g", point);
    if (forced) return 3;
    if (100.0 * one > point) return 1;
    if (100.0 * two > point) return 2;
    if (100.0 * all >= point) return 3;
    base::log::debug("events", "[moco]:error rand_num more than total probability%g %g", point, all);
    return 0;
}

int drawPair(Symbols& symbols, Dice& dice) {
    const float all = symbols.weight(), point = dice.below(float(100.0 * all));
    // Both sides are a hundredfold, as in drawOutcome. The symbol leaves the list, so the third
    // reel can't turn the pair into three alike.
    const int symbol = symbols.takeFirst([point](float total) { return 100.0 * total >= point; });
    if (symbol == 0)
        base::log::debug("events", "[moco]:error x2 rand_num more than total probability%g %g", point, all);
    return symbol;
}

std::array<int, 3> drawSymbols(const MocoConf& conf, int outcome, Dice& dice) {
    base::log::debug("events", "[moco]:same_cnt=%d", outcome);
    Symbols symbols(conf, outcome);
    // Braces are evaluated from left to right, so the smallest is sought after both draws. If 3
    // and 1 are taken, the third is 2.
    if (outcome == 1) return {symbols.take(dice), symbols.take(dice), symbols.smallest()};
    // For three alike the weights are read as percentages and have to add up to 100: with 60 and
    // 40, a point of 75 takes the second.
    const int alike = outcome == 2 ? drawPair(symbols, dice) : symbols.takeAt(dice.below(100));
    return {alike, alike, outcome == 2 ? symbols.take(dice) : alike};
}

}  // namespace

Spin drawSpin(const MocoConf& conf, MocoUserData& data) {
    Dice dice;
    Spin spin;
    // With a limit of 10, ten spins in a row without three alike make the next one a sure hit.
    spin.sameCnt = drawOutcome(conf, data.getCntWithoutBigReward() >= conf.getFloors2BigReward(), dice);
    if (spin.sameCnt > 0) spin.reels = drawSymbols(conf, spin.sameCnt, dice);

    std::mt19937 shuffler(base::chance::bits());
    // The first swap picks from all three places and the second from the last two, so all six
    // orders are equally likely.
    for (size_t k = 0; k < 2; ++k)
        std::swap(spin.reels[k], spin.reels[k + std::uniform_int_distribution<size_t>(0, 2 - k)(shuffler)]);
    base::log::debug("events", "[moco]:%d %d %d", spin.reels[0], spin.reels[1], spin.reels[2]);
    data.setCntWithoutBigReward(spin.sameCnt == 3 ? 0 : base::addClamped(data.getCntWithoutBigReward(), 1));
    return spin;
}

}  // namespace actlib
