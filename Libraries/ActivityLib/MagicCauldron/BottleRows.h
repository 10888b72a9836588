#pragma once

#include <vector>

namespace actlib {

/// The rules of one step: a hidden order of colours, and the tries to find it. A bottle that stood right stays for the
/// next try.
struct BottleRows {
    using Row = std::vector<int>;
    static constexpr int Empty = -1;

    std::vector<Row> operates;  ///< The tries, oldest first. The last is being filled.
    Row correctSort;
    Row containColor;  ///< The colours that this try has to place, ascending.

    /// A new order, and one empty row.
    static BottleRows draw(int bottles);
    /// Whether stored rows could have come about in a step of so many bottles. All else here counts on it.
    bool fits(int bottles) const;

    Row& current() { return operates.back(); }
    const Row& current() const { return operates.back(); }
    /// The current row as its try began.
    Row defaults() const;
    /// The potions that the try takes.
    int cost() const;
    /// The row's size when it is full.
    size_t nextSlot() const;
    bool isFull() const { return nextSlot() == correctSort.size(); }
    bool isPlaced(int color) const;
    void takeBack(int color);

    bool isRepeat() const;
    bool isSolved() const { return current() == correctSort; }
    /// After a wrong try.
    void openNextRow();
    /// For the guide: the full row becomes wrong in its second and third place only.
    void rigOrder();
};

/// "左", "中" or "右": with it ends the name of a tip for a place of a shelf.
inline const char* sideOf(int place, int places) {
    return place < places / 2 ? "左" : place == places / 2 ? "中" : "右";
}

}  // namespace actlib
