/*
 * Deals out candidate ladders one at a time, either by stepping through combinations or by random
 * draws. `begin` stores the bounds and seeds the generator, then picks a mode, and that mode
 * decides which working lists are filled. Callers pair each `hasNext`, which uses up one of the
 * remaining lists, with one `getNextVector`. Spaced ladders are made as tight ones in a shortened
 * range and then spread by `_offsets`.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/ADSAIterator.h"

#include <algorithm>
#include <functional>
#include <numeric>

#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/ladder/Arithmetic.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using ad::arange;

ADSAIterator::ADSAIterator(int min, int max, int count, int limit, uint32_t seed) {
    begin(min, max, count, limit, seed);
}

void ADSAIterator::begin(int min, int max, int count, int limit, uint32_t seed) {
    _min = min;
    _max = max;
    _count = std::max(count, 0);
    _limit = limit;
    _generator.seed(seed);
    _initConditonCase();
    _initIterationData();
}

void ADSAIterator::_initConditonCase() {
    // With a gap between neighbours, 7 rungs need at least 13 positions. The sum is done in 64
    // bits because `count` may be as large as an `int` allows.
    chooseMode(getRangeSize() >= 2 * int64_t(_count) - 1);
}

void ADSAIterator::chooseMode(bool isSpaced) {
    if (getRangeSize() < _count) {
        _mode = WholeRange;
        _remaining = std::min(1, _limit);
        return;
    }
    // Taking 0, 1, 2... off the rungs of a spaced ladder leaves a plain combination from a range
    // shorter by `_count - 1`. For 3 rungs in 0 to 4 that is 3 choose 3, so one ladder: 0, 2, 4.
    const int total = _comb(isSpaced ? getRangeSize() - _count + 1 : getRangeSize(), _count);
    if (total < _limit)
        _mode = isSpaced ? EachSpaced : Each;
    else
        _mode = isSpaced ? DrawnSpaced : Drawn;
    _remaining = std::min(total, _limit);
}

void ADSAIterator::_initIterationData() {
    if (_mode == EachSpaced || _mode == DrawnSpaced) _offsets = arange(0, _count, 1);
    if (_mode != Each && _mode != EachSpaced) return;
    _pool = arange(_min, _mode == Each ? _max + 1 : _max - _count + 2, 1);
    _indexes = arange(0, _count, 1);
    if (!_indexes.empty()) --_indexes.back();  // One step before the first list.
}

bool ADSAIterator::hasNext() {
    if (_remaining <= 0) return false;
    --_remaining;
    return true;
}

std::vector<int> ADSAIterator::getNextVector() {
    if (_mode == WholeRange) return arange(_min, _max + 1, 1);
    std::vector<int> list;
    if (_mode == Each || _mode == EachSpaced) {
        _getCombinationsByPace(list);
    } else {
        list = HollixTool::randomIntVector(_min, _mode == Drawn ? _max - 1 : _max - _count + 1, _count, _generator);
        std::ranges::sort(list);
        _addValueToVector(list);
    }
    return list;
}

void ADSAIterator::_getCombinationsByPace(std::vector<int>& out) {
    const int slack = int(_pool.size()) - _count;
    // Finds the rightmost index that can still rise, then restarts all after it. With 4 places and
    // 2 rungs, {0, 3} becomes {1, 2}.
    int place = _count - 1;
    while (place >= 0 && _indexes[place] == slack + place) --place;
    if (place < 0) return;
    std::iota(_indexes.begin() + place, _indexes.end(), _indexes[place] + 1);
    for (const int index : _indexes) out.push_back(_pool[index]);
    _addValueToVector(out);
}

void ADSAIterator::_addValueToVector(std::vector<int>& list) const {
    // `_offsets` stays empty in the modes without gaps, so their lists pass unchanged.
    if (list.size() == _offsets.size()) std::ranges::transform(list, _offsets, list.begin(), std::plus());
}

int ADSAIterator::_comb(int n, int k) {
    if (k < 1 || n < k) return 0;
    int64_t ways = 1;
    // The division leaves no remainder, since each round ends on a whole "n choose i": 5 choose 2
    // goes 5, then 10. Stopping above INT32_MAX keeps the next product within 64 bits.
    for (int i = 1; i <= std::min(k, n - k) && ways <= INT32_MAX; ++i) ways = ways * (n - i + 1) / i;
    return int(std::min<int64_t>(ways, INT32_MAX));
}
