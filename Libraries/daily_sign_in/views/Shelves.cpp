#include "daily_sign_in/views/Shelves.h"

#include <algorithm>

namespace dsi_activity {

namespace {

int quarterStart(int month) {
    return month - (month - 1) % 3;
}

}  // namespace

std::vector<RowRange> rowsBetween(DateUtils::YearMonth start, DateUtils::YearMonth today) {
    std::vector<RowRange> rows;
    int year = start.first, month = std::clamp(start.second, 1, 12);
    while (std::pair(year, quarterStart(month)) <= today) {
        const int last = quarterStart(month) + 2;
        const bool isPresent = year == today.first && last >= today.second;
        rows.push_back(isPresent ? RowRange{quarterStart(month), today.second, year} : RowRange{month, last, year});
        if (isPresent || last == 12) rows.push_back({0, 0, year, true});
        std::tie(year, month) = DateUtils::getNextMonth(year, last);
    }
    return rows;
}

}  // namespace dsi_activity
