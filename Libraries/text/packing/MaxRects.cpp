/*
 * Packs rectangles into one bin by keeping a list of free rectangles that may overlap. Each round
 * of insert scores every remaining rectangle against every free one, then place_rect cuts the
 * winner out of the free list. The heuristics differ only in the pair of scores that they hand to
 * find_best, where the second breaks ties of the first. State carries over between calls of
 * insert: usedRects and freeRects go on from what was placed before.
 */
#include "text/packing/MaxRects.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace rbp {
namespace {

// Stands for "no place", so the scores of a real place must stay below it.
constexpr int32_t Worst = std::numeric_limits<int32_t>::max();

using Scores = std::pair<int32_t, int32_t>;

// Shared edges count as inside, and so do equal rectangles, each of which lies inside the other.
bool lies_inside(const Rect& inner, const Rect& outer) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.x + inner.width <= outer.x + outer.width &&
           inner.y + inner.height <= outer.y + outer.height;
}

// The stretches 0 to 10 and 6 to 20 share 4. Stretches that are apart would give a negative
// length, which becomes 0.
int32_t common_length(int32_t start1, int32_t end1, int32_t start2, int32_t end2) {
    return std::max(0, std::min(end1, end2) - std::max(start1, start2));
}

/// Areas of huge bins leave the range of the scores.
int32_t limited(int64_t value) {
    // One below Worst, so that even a capped place still beats having none.
    return static_cast<int32_t>(std::min<int64_t>(value, Worst - 1));
}

}  // namespace

MaxRects::MaxRects(int32_t width, int32_t height, bool allowRotate)
    : binWidth(width), binHeight(height), allowRotate(allowRotate), freeRects{{0, 0, width, height}} {}

size_t MaxRects::insert(int32_t heuristic, const std::vector<RectSize>& sizes, std::vector<int32_t>& remaining,
                        std::vector<Rect>& placed, std::vector<int32_t>& placedIndices) {
    placed.clear();
    placedIndices.clear();
    while (!remaining.empty()) {
        // The search starts anew each round, because the last placement changed the free
        // rectangles and with them the scores.
        Scores best{Worst, Worst};
        Rect bestPlace;
        size_t bestIndex = 0;
        for (size_t i = 0; i < remaining.size(); ++i) {
            const RectSize& size = sizes[remaining[i]];
            Scores scores;
            const Rect place = score_rect(size.width, size.height, heuristic, scores.first, scores.second);
            // Strictly less: of equal scores the one earlier in the list wins.
            if (scores < best) {
                best = scores;
                bestPlace = place;
                bestIndex = i;
            }
        }
        // Nothing that remains fits any more. The rest stays in the list for the caller.
        if (bestPlace.height == 0) break;
        place_rect(bestPlace);
        placed.push_back(bestPlace);
        // Stores the index into sizes, not the position in the shrinking list; entry i belongs to
        // entry i of placed.
        placedIndices.push_back(remaining[bestIndex]);
        remaining.erase(remaining.begin() + bestIndex);
    }
    return placed.size();
}

Rect MaxRects::score_rect(int32_t width, int32_t height, int32_t heuristic, int32_t& score1, int32_t& score2) const {
    score1 = score2 = Worst;
    Rect place;
    switch (heuristic) {
        case ShortSide:
            place = find_ss(width, height, score1, score2);
            break;
        case LongSide:
            place = find_ls(width, height, score1, score2);
            break;
        case BestArea:
            place = find_ba(width, height, score1, score2);
            break;
        case BottomLeft:
            place = find_bl(width, height, score1, score2);
            break;
        case ContactPoint:
            place = find_cp(width, height, score1);
            break;
        default:
            break;
    }
    // A place of height 0 means none, so its scores must lose against any real one.
    if (place.height == 0) score1 = score2 = Worst;
    return place;
}

/// Tries every free rectangle's top left corner, upright and then turned. The first of equal places wins.
template <class Score>
Rect MaxRects::find_best(int32_t width, int32_t height, int32_t& score1, int32_t& score2, Score score) const {
    Scores best{Worst, Worst};
    Rect place;
    const auto attempt = [&](const Rect& free, int32_t w, int32_t h) {
        // An exact fit is allowed.
        if (free.width < w || free.height < h) return;
        const Scores scores = score(free, w, h);
        // A turned square scores the same as an upright one, so it stays upright.
        if (scores >= best) return;
        best = scores;
        place = {free.x, free.y, w, h};
    };
    for (const Rect& free : freeRects) {
        attempt(free, width, height);
        if (allowRotate) attempt(free, height, width);
    }
    score1 = best.first;
    score2 = best.second;
    return place;
}

Rect MaxRects::find_ss(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const {
    return find_best(width, height, score1, score2, [](const Rect& free, int32_t w, int32_t h) {
        // A rectangle of 7 × 3 in a free one of 10 × 8 leaves 3 and 5, so it scores (3, 5).
        return Scores(std::minmax({free.width - w, free.height - h}));
    });
}

Rect MaxRects::find_ls(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const {
    return find_best(width, height, score1, score2, [](const Rect& free, int32_t w, int32_t h) {
        // The same leftovers as in find_ss, but the longer one decides: 3 and 5 score (5, 3).
        const auto [shorter, longer] = std::minmax({free.width - w, free.height - h});
        return Scores(longer, shorter);
    });
}

Rect MaxRects::find_ba(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const {
    return find_best(width, height, score1, score2, [](const Rect& free, int32_t w, int32_t h) {
        // The area left over, multiplied in 64 bits before it is capped: 20 × 10 in 100 × 50
        // leaves 4800. Ties go to the shorter leftover side.
        return Scores(limited(int64_t(free.width) * free.height - int64_t(w) * h),
                      std::min(free.width - w, free.height - h));
    });
}

Rect MaxRects::find_bl(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const {
    // The bottom edge closest to the bin's top wins, then the leftmost place. At y 0, a rectangle
    // of 10 × 30 scores 30 upright and 10 turned, so it is laid flat if that fits.
    return find_best(width, height, score1, score2,
                     [](const Rect& free, int32_t, int32_t h) { return Scores(free.y + h, free.x); });
}

Rect MaxRects::find_cp(int32_t width, int32_t height, int32_t& score1) const {
    int32_t unused;
    return find_best(width, height, score1, unused, [this](const Rect& free, int32_t w, int32_t h) {
        // More contact is better but lower scores win, hence the minus sign.
        return Scores(-score_node_cp(free.x, free.y, w, h), 0);
    });
}

/// How much of the rectangle's border touches the bin's border and other rectangles.
int32_t MaxRects::score_node_cp(int32_t x, int32_t y, int32_t width, int32_t height) const {
    // The first rectangle in the corner of a larger bin, 20 × 10, touches the left border with 10
    // and the top with 20, which makes 30.
    int32_t score = 0;
    if (x == 0 || x + width == binWidth) score += height;
    if (y == 0 || y + height == binHeight) score += width;
    for (const Rect& used : usedRects) {
        if (used.x == x + width || used.x + used.width == x)
            score += common_length(used.y, used.y + used.height, y, y + height);
        if (used.y == y + height || used.y + used.height == y)
            score += common_length(used.x, used.x + used.width, x, x + width);
    }
    return score;
}

void MaxRects::place_rect(const Rect& rect) {
    std::vector<Rect> before;
    // Empties the member list, so split_free_node can append its pieces there while the old list
    // is walked.
    before.swap(freeRects);
    std::vector<Rect> untouched;
    for (const Rect& free : before)
        if (!split_free_node(free, rect)) untouched.push_back(free);
    // Free rectangles that weren't touched go in front of the new pieces. The order matters, since
    // the first of equal places wins.
    freeRects.insert(freeRects.begin(), untouched.begin(), untouched.end());
    prune_free_list();
    usedRects.push_back(rect);
}

/// Appends what is left of a free rectangle above, below, left and right of a used one. False when they don't meet.
bool MaxRects::split_free_node(Rect free, const Rect& used) {
    const int32_t freeRight = free.x + free.width, freeBottom = free.y + free.height;
    const int32_t usedRight = used.x + used.width, usedBottom = used.y + used.height;
    // Touching along an edge isn't meeting: such a free rectangle stays whole.
    if (used.x >= freeRight || usedRight <= free.x || used.y >= freeBottom || usedBottom <= free.y) return false;

    // The pieces keep the full width or height of the free rectangle and so overlap. Cutting 30 ×
    // 20 out of the top left of 100 × 100 leaves 100 × 80 below and 70 × 100 on the right.
    if (used.y > free.y) freeRects.push_back({free.x, free.y, free.width, used.y - free.y});
    if (usedBottom < freeBottom) freeRects.push_back({free.x, usedBottom, free.width, freeBottom - usedBottom});
    if (used.x > free.x) freeRects.push_back({free.x, free.y, used.x - free.x, free.height});
    if (usedRight < freeRight) freeRects.push_back({usedRight, free.y, freeRight - usedRight, free.height});
    return true;
}

/// Drops free rectangles that lie inside others.
void MaxRects::prune_free_list() {
    for (size_t i = 0; i < freeRects.size(); ++i) {
        for (size_t j = i + 1; j < freeRects.size(); ++j) {
            if (lies_inside(freeRects[i], freeRects[j])) {
                // Steps back because the next element moves into this place. At 0 the index wraps
                // round, and the loop's increment brings it back to 0. Of two equal rectangles the
                // later one stays.
                freeRects.erase(freeRects.begin() + i--);
                break;
            }
            if (lies_inside(freeRects[j], freeRects[i])) freeRects.erase(freeRects.begin() + j--);
        }
    }
}

}  // namespace rbp
