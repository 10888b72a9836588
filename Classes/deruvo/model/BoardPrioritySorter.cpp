#include "deruvo/model/BoardPrioritySorter.h"

#include <tuple>

#include "deruvo/model/BoardModel.h"

namespace Vellora {

std::vector<int> BoardPrioritySorter::sort(const BoardModel* board, const std::set<int>& indices, int reference) {
    if (!board) return {};
    std::vector<std::tuple<int, int, int>> ranked;
    for (const int index : indices)
        ranked.emplace_back(calculateDistance(board, index, reference), getDirectionPriority(board, reference, index),
                            index);
    std::sort(ranked.begin(), ranked.end());

    std::vector<int> order;
    for (const auto& [distance, direction, index] : ranked) order.push_back(index);
    return order;
}

int BoardPrioritySorter::calculateDistance(const BoardModel* board, int a, int b) {
    if (!board) return 0;
    return std::abs(board->indexToRow(a) - board->indexToRow(b)) +
           std::abs(board->indexToCol(a) - board->indexToCol(b));
}

int BoardPrioritySorter::getDirectionPriority(const BoardModel* board, int reference, int index) {
    if (!board) return 0;
    const int row = board->indexToRow(index) - board->indexToRow(reference);
    const int col = board->indexToCol(index) - board->indexToCol(reference);
    if (row != 0) return row < 0 ? 0 : 1;
    if (col != 0) return col < 0 ? 2 : 3;
    return 0;
}

}  // namespace Vellora
