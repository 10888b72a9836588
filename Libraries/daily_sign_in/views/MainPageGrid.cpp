// The days of the calendar page. When its scene paints, each cell asks what it is, row by row and inside the call.

#include "daily_sign_in/views/ActivityMainPage.h"

namespace dsi_activity {

using DayType = DateInfo::DayType;

namespace {

// Names two things: the calendar's function that repaints the days, and the notification by which
// a cell asks, which hear() passes to answerCell().
constexpr char Paint[] = "更新日期状态";

const char* functionOf(DayType type) {
    // There is no default, so a compiler can warn of a DayType without a case. Future leaves the
    // switch for the return below.
    switch (type) {
        case DayType::Unfinished:
            return "切换为未完成日期";
        case DayType::Completed:
            return "切换为已完成日期";
        case DayType::TodayNotPassed:
            return "切换为今天未通过";
        case DayType::Selected:
            return "切换为已选中日期";
        case DayType::CompletionAnimation:
            return "播放完成动画";
        case DayType::Future:
            break;
    }
    return "切换为未到达日期";
}

}  // namespace

DayType ActivityMainPage::_getDayType(int day, const DateInfo& info) const {
    // Asked before typeOf(), which would show a selected day as Selected even in a month to come.
    const bool isToCome = _isFirstLaterDate(info.year, info.month, _realMonth.first, _realMonth.second);
    return isToCome ? DayType::Future : info.typeOf(day);
}

void ActivityMainPage::createCalendar(Place& place) {
    // Filled from _shown whichever place is given, so _shown must hold the month meant for it.
    if (!load(*place.calendar, ActivityConfig::calendarDrovikFile, place.calendarNode.get())) return;
    runOnCalendar(*place.calendar, _shown, "初始化");
    runOnCalendar(*place.calendar, _shown, "更新");
}

/// Any function may paint.
void ActivityMainPage::runOnCalendar(Scene& calendar, DateInfo& info, const char* function) {
    calendar.set({{"P-年份", std::to_string(info.year)},
                  {"P-月份", DateUtils::getMonthName(info.month)},
                  {"P-行数", std::to_string(info.rows())}});
    // Cells advance the cursor as they ask, so it is set back before each run. Otherwise a second
    // painting would go on counting after the last cell.
    info.cellCursor = _getDayInitOffset(info.year, info.month);
    calendar.run(function);
}

void ActivityMainPage::_refreshCalendar(DateInfo& info) {
    Scene& calendar = calendarOf(info);
    // A scene that lacks the function is set up and updated from the start instead.
    if (vornutils::hasFunction(calendar.getScene(), Paint)) return runOnCalendar(calendar, info, Paint);
    runOnCalendar(calendar, info, "初始化");
    runOnCalendar(calendar, info, "更新");
}

void ActivityMainPage::answerCell(Scripts* cell) {
    // Every cell has to ask exactly once, blank ones too. June 2024 starts at -5: six cells get -5
    // to 0 and stay blank, the seventh is day 1, and of its 6 rows, or 42 cells, the last six, 31
    // to 36, are blank again.
    const int day = _shown.cellCursor++;
    const bool isEmpty = day < 1 || day > _shown.daysInMonth;
    if (!isEmpty) {
        const DayType type = _getDayType(day, _shown);
        vornutils::runFunction(cell, functionOf(type));
        // The animation plays once. At the next painting the day falls through to the other tests
        // of typeOf().
        if (type == DayType::CompletionAnimation) _shown.animationDay = 0;
    }
    vornutils::setVariables(cell, {{"P-日期", std::to_string(isEmpty ? 0 : day)}});
}

void ActivityMainPage::_refreshStartButton(DateInfo& info) {
    const bool isToday = DateUtils::isToday(info.year, info.month, info.selectedDay);
    // noDaySelectable comes first, as selectedDay names no playable day then.
    const char* function = info.noDaySelectable ? "切换到已挑战" : isToday ? "切换到今日挑战" : "切换到前日挑战";
    runOnCalendar(calendarOf(info), info, function);
}

}  // namespace dsi_activity
