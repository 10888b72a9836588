#include "ActivityLib/MagicCauldron/BottleRows.h"

#include <algorithm>
#include <numeric>
#include <random>

#include "ActivityLib/MagicCauldron/MagicConf.h"
#include "base/Chance.h"

namespace actlib {

namespace {

using Row = BottleRows::Row;

Row sorted(Row colors) {
    std::ranges::sort(colors);
    return colors;
}

/// What stays of a try.
Row keptOf(Row row, const Row& order) {
    for (size_t place = 0; place < row.size(); ++place)
        if (row[place] != order[place]) row[place] = BottleRows::Empty;
    return row;
}

Row missingIn(const Row& kept, const Row& order) {
    Row colors;
    for (size_t place = 0; place < kept.size(); ++place)
        if (kept[place] == BottleRows::Empty) colors.push_back(order[place]);
    return sorted(colors);
}

}  // namespace

BottleRows BottleRows::draw(int bottles) {
    Row order(MagicConf::Colors);
    std::iota(order.begin(), order.end(), 1);
    std::mt19937 generator(base::chance::bits());
    for (size_t place = 0; place + 1 < order.size(); ++place)
        std::swap(order[place], order[std::uniform_int_distribution<size_t>(place, order.size() - 1)(generator)]);
    order.resize(size_t(bottles));
    return {{Row(order.size(), Empty)}, order, sorted(order)};
}

bool BottleRows::fits(int bottles) const {
    const Row colors = sorted(correctSort);
    if (operates.empty() || bottles < 1 || colors.size() != size_t(bottles)) return false;
    if (colors.front() < 1 || colors.back() > MagicConf::Colors || std::ranges::adjacent_find(colors) != colors.end())
        return false;

    Row kept(colors.size(), Empty);
    for (const Row& row : operates) {
        Row placed = sorted(row);
        std::erase(placed, Empty);
        if (row.size() != colors.size() || !std::ranges::includes(colors, placed)) return false;
        if (!std::ranges::equal(kept, row, [](int stays, int color) { return stays == Empty || stays == color; }))
            return false;
        if (&row == &current()) break;
        if (placed != colors || row == correctSort) return false;
        kept = keptOf(row, correctSort);
    }
    return sorted(containColor) == missingIn(kept, correctSort);
}

Row BottleRows::defaults() const {
    return operates.size() < 2 ? Row(correctSort.size(), Empty) : keptOf(operates.end()[-2], correctSort);
}

int BottleRows::cost() const {
    return int(std::ranges::count(defaults(), Empty));
}

size_t BottleRows::nextSlot() const {
    return size_t(std::ranges::find(current(), Empty) - current().begin());
}

bool BottleRows::isPlaced(int color) const {
    return std::ranges::count(current(), color) > 0;
}

void BottleRows::takeBack(int color) {
    std::ranges::replace(current(), color, Empty);
}

bool BottleRows::isRepeat() const {
    return std::ranges::count(operates, current()) > 1;
}

void BottleRows::openNextRow() {
    operates.push_back(keptOf(current(), correctSort));
    containColor = missingIn(current(), correctSort);
}

void BottleRows::rigOrder() {
    if (correctSort.size() < size_t(MagicConf::GuideBottles)) return;
    correctSort = current();
    std::swap(correctSort[1], correctSort[2]);
}

}  // namespace actlib
