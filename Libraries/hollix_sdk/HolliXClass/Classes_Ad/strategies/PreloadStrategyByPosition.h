#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategy.h"

namespace ad {

/// A strategy that walks its list by position and notes each request of a run. A combination is made of such.
class PreloadStrategyByPosition : public PreloadStrategy {
public:
    std::vector<int> _accessedPositions;  ///< Counted from 1.
    std::vector<int> _accessStatuses;     ///< For each of them 1 when it loaded, else 0.

protected:
    int count() const { return int(_adKeys.size()); }
    bool isPosition(int position) const { return position >= 0 && position < count(); }
    /// The nearest position; 0 in an empty list.
    int limit(int position) const { return std::max(0, std::min(position, count() - 1)); }

    void clearAccesses() {
        _accessedPositions.clear();
        _accessStatuses.clear();
    }

    void _recordAccess(int position, int status) {
        if (!isPosition(position)) return;
        _accessedPositions.push_back(position + 1);
        _accessStatuses.push_back(status);
    }

    AdKeys _adKeys;
    int _currentIdx = 0;
};

}  // namespace ad
