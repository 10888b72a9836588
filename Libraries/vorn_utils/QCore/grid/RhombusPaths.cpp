/*
 * Finds ways between cells with Dijkstra's search, where each step has a cost and a change of
 * direction costs extra. `findAPath` and `findFlyAPath` check the target and turn the result into
 * their own codes; both end in `findPath`, which leaves `path` alone when it fails. Visits lie in
 * one growing list and refer to each other by index, and the heap holds indices into that list
 * too.
 */
#include <unordered_map>

#include "vorn_utils/QCore/grid/MapRhombusGrid.h"

namespace vornutils {

using engine::Vec2;

namespace {

// A turn costs as much as five steps, so a way with one turn less wins even when it is four steps
// longer. `FirstCornerStep` splits `Steps` into edge steps and corner steps, so the order of that
// table matters.
constexpr int StepCost = 10, TurnCost = 50, MostVisits = 10000, NoDirection = -1, FirstCornerStep = 4;
constexpr Vec2 Steps[] = {{-1, 1}, {1, 1}, {1, -1}, {-1, -1}, {-2, 0}, {2, 0}, {0, 2}, {0, -2}};

/// A cell that was reached, and how.
struct Visit {
    Vec2 position;
    int cost;
    int direction;  ///< Of the step that led here.
    int previous;   ///< The visit that it came from, or -1.
};

/// Hands out visits, cheapest first. Which of equal ones comes first decides which of equal paths is taken, so the
/// order of this heap is part of the result.
class OpenVisits {
public:
    explicit OpenVisits(const std::vector<Visit>& visits) : _visits(visits) {}

    bool isEmpty() const { return _heap.empty(); }

    void push(int visit) {
        _heap.push_back(visit);
        siftUp(_heap.size() - 1);
    }

    int pop() {
        const int first = _heap.front(), last = _heap.back();
        _heap.pop_back();
        if (_heap.empty()) return first;
        // The gap sinks to the bottom by taking up the cheaper child, the left one if both are
        // equal. Only then does the last entry fill it and rise to its place.
        size_t hole = 0;
        for (size_t child; (child = 2 * hole + 1) < _heap.size(); hole = child) {
            if (child + 1 < _heap.size() && costAt(child + 1) < costAt(child)) ++child;
            _heap[hole] = _heap[child];
        }
        _heap[hole] = last;
        siftUp(hole);
        return first;
    }

private:
    int costAt(size_t place) const { return _visits[size_t(_heap[place])].cost; }

    void siftUp(size_t place) {
        for (size_t parent; place > 0 && costAt(parent = (place - 1) / 2) > costAt(place); place = parent) {
            std::swap(_heap[parent], _heap[place]);
        }
    }

    const std::vector<Visit>& _visits;
    std::vector<int> _heap;
};

// Flights may leave the map, where `keyOf` could give two places the same key. This one keeps
// negative coordinates apart as well.
int64_t placeOf(Vec2 position) {
    return (int64_t(position.x) << 32) + int64_t(position.y);
}

}  // namespace

int MapRhombusGrid::findPath(Vec2 from, Vec2 to, std::vector<RhombusPathNode>& path, bool isFlying,
                             bool passThrough) const {
    // A corner step needs a free cell even in flight; only edge steps may enter occupied ones.
    // Places off the map count as occupied, so a flight may cross them and only `MostVisits`
    // bounds its search.
    const auto canEnter = [&](Vec2 position, bool isCornerStep) {
        return !isGridOccupied(position) || (!isCornerStep && (isFlying || (passThrough && canPass(position))));
    };
    std::vector<Visit> visits{{from, 0, NoDirection, -1}};
    std::unordered_map<int64_t, int> cheapest{{placeOf(from), 0}};
    OpenVisits open(visits);
    open.push(0);

    for (int count = 0; count < MostVisits && !open.isEmpty(); ++count) {
        const int index = open.pop();
        // This is a copy because adding to `visits` below can move its elements.
        const Visit here = visits[size_t(index)];
        // A cheaper way to this cell was found after this visit was queued. The heap cannot remove
        // entries, so the old one is passed over here.
        if (cheapest[placeOf(here.position)] < here.cost) continue;
        if (here.position == to) {
            // Begins with the target, which the walk back then adds again: a way from A over B to
            // C is gathered as C, C, B, A and inserted in reverse.
            std::vector<RhombusPathNode> steps{{to}};
            for (int i = index; i >= 0; i = visits[size_t(i)].previous) steps.push_back({visits[size_t(i)].position});
            path.insert(path.begin(), steps.rbegin(), steps.rend());
            return 0;
        }
        const int directions = _cornerSteps ? int(std::size(Steps)) : FirstCornerStep;
        for (int direction = 0; direction < directions; ++direction) {
            const Vec2 next = here.position + Steps[direction];
            if (!canEnter(next, direction >= FirstCornerStep)) continue;
            const bool isTurn = here.direction != NoDirection && here.direction != direction;
            const int cost = here.cost + StepCost + (isTurn ? TurnCost : 0);
            const auto [known, isNew] = cheapest.try_emplace(placeOf(next), cost);
            if (!isNew && known->second <= cost) continue;
            known->second = cost;
            visits.push_back({next, cost, direction, index});
            open.push(int(visits.size()) - 1);
        }
    }
    return 1;
}

int MapRhombusGrid::findAPathInternal(Vec2 from, Vec2 to, std::vector<RhombusPathNode>& path, bool passThrough) const {
    return findPath(from, to, path, false, passThrough);
}

int MapRhombusGrid::findFlyAPathInternal(Vec2 from, Vec2 to, std::vector<RhombusPathNode>& path) const {
    return findPath(from, to, path, true, false);
}

int MapRhombusGrid::findAPath(Vec2 from, Vec2 to, std::vector<RhombusPathNode>& path, bool passThroughAtOnce,
                              bool blockedCode) const {
    // A cell with a passable item is occupied too, so it can be crossed but not be the target.
    if (isGridOccupied(to)) return blockedCode ? 4 : 1;
    if (!passThroughAtOnce && findAPathInternal(from, to, path, false) == 0) return 0;
    return findAPathInternal(from, to, path, true) == 0 ? 0 : 3;
}

int MapRhombusGrid::findFlyAPath(Vec2 from, Vec2 to, std::vector<RhombusPathNode>& path) const {
    // An occupied target is allowed here. One whose coordinates have an even sum cannot be reached
    // from a cell, as steps keep the sum odd, so the search uses up its visits and gives 3.
    const bool isInside = to.x >= 0 && to.x <= float(2 * _columns) && to.y >= 0 && to.y <= float(2 * _rows);
    if (!isInside) return 2;
    return findFlyAPathInternal(from, to, path) == 0 ? 0 : 3;
}

}  // namespace vornutils
