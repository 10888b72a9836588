/*
 * Spreads rectangles over pages, using one MaxRects bin per attempt. The constructor adds the
 * padding to each size and sorts out what can't fit. compute_result then tries a page size,
 * enlarges it while something is left over and it may grow, and otherwise keeps the page and goes
 * on with the rest. It uses up _remaining, so a second call on the same object gives no pages.
 */
#include "text/packing/Packer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace pkr {

Packer::Packer(const PageSettings& settings, const std::vector<rbp::RectSize>& sizes) : _settings(settings) {
    const int32_t padding = settings.getPadding();
    for (const rbp::RectSize& size : sizes) {
        // With a padding of 4, a picture of 30 × 20 takes 34 × 24. Sizes that are too large are
        // stored as well, so indices still match the caller's list.
        _sizes.push_back({size.width + padding, size.height + padding});
        if (fitsPage(_sizes.back())) _remaining.push_back(int32_t(_sizes.size()) - 1);
    }
}

int32_t Packer::pack_mode(std::string_view name) {
    // The order must follow the numbers of rbp::Heuristic, since the position is the result.
    constexpr std::string_view Names[] = {"auto",      "short-side",  "long-side",
                                          "best-area", "bottom-left", "contact-point"};
    const auto found = std::find(std::begin(Names), std::end(Names), name);
    return found == std::end(Names) ? -1 : int32_t(found - std::begin(Names));
}

bool Packer::has_fixed_size() const {
    return _settings.maxWidth > 0 && _settings.maxHeight > 0 && !_settings.sizeIsLimit;
}

bool Packer::fitsPage(const rbp::RectSize& size) const {
    if (!has_fixed_size() && !_settings.sizeIsLimit) return true;
    // The same room that compute_result gives the bin of a page of full size. What passes here
    // fits an empty page, so each finished page takes at least one rectangle and the loop there
    // ends.
    const int32_t width = _settings.maxWidth - _settings.getPadding(),
                  height = _settings.maxHeight - _settings.getPadding();
    return (size.width <= width && size.height <= height) ||
           (_settings.allowRotate && size.height <= width && size.width <= height);
}

rbp::RectSize Packer::calculate_initial_size() const {
    if (has_fixed_size()) return {_settings.maxWidth, _settings.maxHeight};
    double area = 0;
    // Summed as double, since many large areas would overflow 32 bits.
    for (const int32_t index : _remaining) area += double(_sizes[index].width) * _sizes[index].height;
    int32_t side = 1;
    while (side < std::ceil(std::sqrt(area))) side *= 2;
    // An area of 5000 has a root of about 70.7, so the side becomes 128. Limits of 100 × 100 would
    // cut that to 100 × 100.
    if (!_settings.sizeIsLimit) return {side, side};
    return {std::min(side, _settings.maxWidth), std::min(side, _settings.maxHeight)};
}

bool Packer::can_enlarge(const rbp::RectSize& page) const {
    if (has_fixed_size()) return false;
    return !_settings.sizeIsLimit || page.width < _settings.maxWidth || page.height < _settings.maxHeight;
}

rbp::RectSize Packer::enlarged(rbp::RectSize page) const {
    constexpr int32_t Any = std::numeric_limits<int32_t>::max();
    const auto [maxWidth, maxHeight] =
        _settings.sizeIsLimit ? rbp::RectSize{_settings.maxWidth, _settings.maxHeight} : rbp::RectSize{Any, Any};
    // Without limits, 128 × 128 grows to 256 × 128, then to 256 × 256. A side at its limit passes
    // the growth to the other one.
    if (page.height < page.width ? page.height < maxHeight : page.width >= maxWidth)
        page.height = std::min(page.height * 2, maxHeight);
    else
        page.width = std::min(page.width * 2, maxWidth);
    return page;
}

std::vector<Result> Packer::compute_results() {
    const int32_t mode = pack_mode(_settings.packMode);
    // Both "auto" and unknown names end up as BottomLeft.
    return compute_result(mode > 0 ? mode : int32_t(rbp::BottomLeft));
}

std::vector<Result> Packer::compute_result(int32_t heuristic) {
    if (heuristic < rbp::ShortSide || heuristic > rbp::ContactPoint) return {};
    const int32_t padding = _settings.getPadding();
    std::vector<Result> pages;
    rbp::RectSize page = calculate_initial_size();
    while (!_remaining.empty()) {
        // Works on a copy, so an attempt on a page that proves too small can be thrown away.
        std::vector<int32_t> left = _remaining, indices;
        std::vector<rbp::Rect> placed;
        rbp::MaxRects(std::max(page.width - padding, 0), std::max(page.height - padding, 0), _settings.allowRotate)
            .insert(heuristic, _sizes, left, placed, indices);
        if (!left.empty() && can_enlarge(page)) {
            page = enlarged(page);
            continue;
        }
        pages.push_back(makePage(page, placed, indices));
        _remaining = std::move(left);
        // Fewer rectangles are left, so the next page may start smaller.
        page = calculate_initial_size();
    }
    return pages;
}

Result Packer::makePage(rbp::RectSize page, const std::vector<rbp::Rect>& placed,
                        const std::vector<int32_t>& indices) const {
    const int32_t padding = _settings.getPadding();
    int32_t left = page.width, top = page.height, right = 0, bottom = 0;
    for (const rbp::Rect& rect : placed) {
        left = std::min(left, rect.x);
        top = std::min(top, rect.y);
        right = std::max(right, rect.x + rect.width);
        bottom = std::max(bottom, rect.y + rect.height);
    }
    // A page of fixed or kept size isn't cropped, so its places aren't moved towards the corner
    // either.
    if (has_fixed_size() || _settings.keepBinSize)
        left = top = 0;
    else
        page = {right - left + padding, bottom - top + padding};

    Result result{page.width, page.height, {}};
    // Each size already holds one padding on its right and bottom; the shift adds the one on the
    // left and top. With a padding of 4, pictures 30 wide at 0 and 34 in the bin start at 4 and 38
    // on the page. A changed width tells that one was turned, so squares count as upright.
    for (size_t i = 0; i < placed.size(); ++i)
        result.sprites.push_back({indices[i], placed[i].x - left + padding, placed[i].y - top + padding,
                                  placed[i].width != _sizes[indices[i]].width});
    return result;
}

}  // namespace pkr
