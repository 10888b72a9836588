#pragma once

#include <set>
#include <vector>

namespace Vellora {

class BoardModel;

/// Puts cells in the order in which gems leave or reach them: the nearest to a reference cell first.
class BoardPrioritySorter {
public:
    /// Among equally near cells those of earlier rows come first, then later rows, then the reference's own row from
    /// left to right.
    static std::vector<int> sort(const BoardModel* board, const std::set<int>& indices, int reference);

    /// Steps along rows and columns.
    static int calculateDistance(const BoardModel* board, int a, int b);

    /// 0 in an earlier row or the reference itself, 1 in a later row, 2 left of it, 3 right of it.
    static int getDirectionPriority(const BoardModel* board, int reference, int index);
};

}  // namespace Vellora
