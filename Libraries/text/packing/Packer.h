#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "text/packing/MaxRects.h"

namespace pkr {

/// How pages may look.
struct PageSettings {
    std::string packMode = "auto";
    bool keepBinSize = false;  ///< Doesn't crop a page to what lies on it.
    bool allowRotate = true;
    int32_t spacing = 2;  ///< Empty pixels between the borders of neighbours. Each picture has a border of one pixel.
    int32_t maxWidth = 0, maxHeight = 0;
    bool sizeIsLimit = false;  ///< Else, with both above 0, every page has exactly this size.

    int32_t getPadding() const { return spacing + 2; }
};

/// A page and what lies on it, by index, in the order of placing.
struct Result {
    struct Place {
        int32_t index;
        int32_t x, y;  ///< Top left corner, inside the border.
        bool rotated;
    };
    int32_t width = 0, height = 0;
    std::vector<Place> sprites;
};

/// Lays out rectangles on as many pages as they need.
class Packer {
public:
    Packer(const PageSettings& settings, const std::vector<rbp::RectSize>& sizes);

    /// What is too large for any page lies on none.
    std::vector<Result> compute_results();
    /// The pages by this heuristic, whatever the settings name. No pages for an unknown one.
    std::vector<Result> compute_result(int32_t heuristic);

    /// The number of a heuristic, 0 for "auto", -1 for an unknown name.
    static int32_t pack_mode(std::string_view name);

    bool has_fixed_size() const;
    /// Of the next page, for what is still to be placed.
    rbp::RectSize calculate_initial_size() const;
    bool can_enlarge(const rbp::RectSize& page) const;

private:
    bool fitsPage(const rbp::RectSize& size) const;
    /// Doubles the shorter side, or the one that can grow.
    rbp::RectSize enlarged(rbp::RectSize page) const;
    Result makePage(rbp::RectSize page, const std::vector<rbp::Rect>& placed,
                    const std::vector<int32_t>& indices) const;

    PageSettings _settings;
    std::vector<rbp::RectSize> _sizes;  ///< With padding.
    std::vector<int32_t> _remaining;
};

}  // namespace pkr
