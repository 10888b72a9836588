#pragma once

#include <cstdint>
#include <vector>

namespace rbp {

struct RectSize {
    int32_t width = 0, height = 0;
};

/// x grows to the right, y downwards from the bin's top left corner.
struct Rect {
    int32_t x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
};

/// Which of the possible places is best.
enum Heuristic : int32_t { ShortSide = 1, LongSide = 2, BestArea = 3, BottomLeft = 4, ContactPoint = 5 };

/// Places rectangles into one bin of fixed size. It keeps a list of the largest free rectangles, which overlap, and at
/// each step places the rectangle that fits best anywhere.
class MaxRects {
public:
    MaxRects(int32_t width, int32_t height, bool allowRotate);

    /// Places as many of `sizes` as fit, best first, and answers how many. `remaining` holds the indices to place and
    /// keeps those that found none. A placed rectangle has its width and height swapped when it was turned.
    size_t insert(int32_t heuristic, const std::vector<RectSize>& sizes, std::vector<int32_t>& remaining,
                  std::vector<Rect>& placed, std::vector<int32_t>& placedIndices);

    // ---- The steps of `insert`

    /// The best place for one rectangle, of height 0 when there is none. Lower scores are better.
    Rect score_rect(int32_t width, int32_t height, int32_t heuristic, int32_t& score1, int32_t& score2) const;
    void place_rect(const Rect& rect);

    int32_t binWidth, binHeight;
    bool allowRotate;
    std::vector<Rect> usedRects;
    std::vector<Rect> freeRects;

private:
    Rect find_ss(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const;
    Rect find_ls(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const;
    Rect find_ba(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const;
    Rect find_bl(int32_t width, int32_t height, int32_t& score1, int32_t& score2) const;
    Rect find_cp(int32_t width, int32_t height, int32_t& score1) const;
    int32_t score_node_cp(int32_t x, int32_t y, int32_t width, int32_t height) const;

    template <class Score>
    Rect find_best(int32_t width, int32_t height, int32_t& score1, int32_t& score2, Score score) const;

    bool split_free_node(Rect free, const Rect& used);
    void prune_free_list();
};

}  // namespace rbp
