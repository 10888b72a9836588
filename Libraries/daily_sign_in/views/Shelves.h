#pragma once

#include <vector>

#include "daily_sign_in/data/DateUtils.h"

namespace dsi_activity {

/// A row of the cabinet: up to three months of one quarter, or the plate of a year.
struct RowRange {
    int firstMonth = 0, lastMonth = 0, year = 0;
    bool isYearRow = false;

    bool operator==(const RowRange&) const = default;
};

/// From the bottom up: each year's quarters, then its plate. Today's quarter is there from its first month on.
std::vector<RowRange> rowsBetween(DateUtils::YearMonth start, DateUtils::YearMonth today);

}  // namespace dsi_activity
