#pragma once

#include <cstdint>
#include <random>
#include <vector>

#include "base/Chance.h"

/// The ladders that a search tries: rising lists of `count` positions from `min` to `max`. Where there is room, their
/// neighbours lie 2 or more apart. Fewer than `limit` come one by one, in order; of more, `limit` are drawn.
class ADSAIterator {
public:
    ADSAIterator() = default;
    /// On a worker, bring a seed that was drawn on the main thread.
    ADSAIterator(int min, int max, int count, int limit, uint32_t seed = base::chance::bits());

    /// Each call uses one up.
    bool hasNext();
    std::vector<int> getNextVector();

    /// "n choose k", as far as an `int` reaches; 0 for a `k` below 1.
    static int _comb(int n, int k);

protected:
    enum Mode { WholeRange, Each, Drawn, EachSpaced, DrawnSpaced };

    int getRangeSize() const { return _max - _min + 1; }
    void chooseMode(bool isSpaced);
    /// For the constructor of each class, whose own overrides the base's constructor can't reach.
    void begin(int min, int max, int count, int limit, uint32_t seed);

    virtual void _initConditonCase();
    virtual void _initIterationData();
    virtual void _getCombinationsByPace(std::vector<int>& out);
    void _addValueToVector(std::vector<int>& list) const;

    int _min = 0, _max = 29, _count = 7, _limit = 1000;
    int _remaining = 1;
    Mode _mode = WholeRange;
    std::vector<int> _offsets;  ///< What spreads a list of the spaced modes.
    std::vector<int> _indexes;  ///< The last list, as places in `_pool`.
    std::vector<int> _pool;
    std::mt19937 _generator;
};

/// An `ADSAIterator` without gaps. What it draws never holds `max`.
class ADSAIterator_1 : public ADSAIterator {
public:
    ADSAIterator_1(int min, int max, int count, int limit, uint32_t seed = base::chance::bits()) {
        begin(min, max, count, limit, seed);
    }

private:
    void _initConditonCase() override { chooseMode(false); }
};
