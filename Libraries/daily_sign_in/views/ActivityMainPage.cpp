/*
 * Runs the page that shows one month: it opens the frame, passes challenges to the owner and
 * changes months. Events are written into `_shown` first, and the scenes are refreshed from it
 * afterwards. A change of month has two halves: the handler builds the new scenes in `_sliding`
 * and starts the movement, and `finishSwitch` then moves them into `_current`. `_isSwitching` ties
 * the halves together.
 */
#include "daily_sign_in/views/ActivityMainPage.h"

namespace dsi_activity {

using vornutils::runFunction;

namespace {

constexpr float FrameY = -100;

/// Without clean-up, which would end its scripts for good.
void moveUnder(engine::Node& parent, std::unique_ptr<vornutils::ScenePopup>& from,
               std::unique_ptr<vornutils::ScenePopup>& to) {
    // Swapping leaves the old scene object in `from`, so neither pointer becomes empty and the
    // next change of month has one to use.
    std::swap(from, to);
    parent.addChild(to->getLayer());
}

}  // namespace

// ---- Opening

void ActivityMainPage::init(int startYear, int startMonth) {
    _earliestMonth = {startYear, startMonth};
    _initCurrentRealDateInfo();
}

void ActivityMainPage::_initCurrentInputDateInfo(int year, int month, int day, const std::vector<int>& days) {
    _shown.year = year;
    _shown.month = month;
    _shown.day = day;
    _shown.daysInMonth = DateUtils::getDaysInMonth(year, month);
    _shown.signInDays = days;
    // Comes last, so that the selection is made from the new month and its days. Trophies are not
    // touched here; callers set them themselves.
    _initDefaultSelectedDay();
}

void ActivityMainPage::handleSignInInitEvent(const SignInInitEvent& event) {
    _initCurrentInputDateInfo(event.year, event.month, event.day, event.signInDays);
}

void ActivityMainPage::handlePopupMainPageEvent(const PopupMainPageEvent&) {
    if (_frame.isOpen()) return;
    // A frame that fails to load ends the page through the close callback.
    if (!load(_frame, ActivityConfig::mainPageDrovikFile, _parentNode.get())) return call(_close);
    _frame.getLayer()->setPositionY(FrameY);
    _frame.run("初始化");
    _frame.run("更新");
}

// ---- Challenges

void ActivityMainPage::handleOnClickStartButtonEvent(const MainPageClickStartButtonEvent& event) {
    // A video that was asked for but not watched leads to a hint on the calendar, and no challenge
    // starts.
    if (event.isAdRequested && !event.isAdWatched) return runOnCalendar(*_current.calendar, _shown, "开启无广告提示");
    const bool isToday = DateUtils::isToday(_shown.year, _shown.month, _shown.selectedDay);
    call(_challenge, _shown.year, _shown.month, _shown.selectedDay, isToday);
}

void ActivityMainPage::enableChallengeButton() {
    runFunction(_challengeButton.get(), "启用挑战按钮");
}

void ActivityMainPage::handleChanllengeCompletedEvent(const ChanllengeCompletedEvent& event) {
    // A loss, or a win in a month that is not shown, leaves the page as it is.
    if (!event.isSuccess || event.year != _shown.year || event.month != _shown.month) return;
    _shown.addSignInDay(event.day);
    _shown.animationDay = event.day;
    // Selects anew, because the day selected so far may be the one just won.
    _initDefaultSelectedDay();
    _refreshCalendar(_shown);
}

void ActivityMainPage::handleRefreshMainPageEvent(const MainPageRefreshEvent& event) {
    // Read again because the page may have stayed open into a new month, which `hasNextMonth` must
    // know.
    _initCurrentRealDateInfo();
    _initCurrentInputDateInfo(event.year, event.month, event.day, event.signInDays);
    _shown.trophies = event.trophies;
    _refreshCalendar(_shown);
    runOnCalendar(*_current.calendar, _shown, "更新");

    setYearAndMonth(_frame.getScene());
    _frame.run("更新");
    showMonthButtons();
    setProgress(_progressBar.get());
    runFunction(_progressBar.get(), "更新进度条进度");
    setTrophyProgress(_current.trophy->getScene());
    _current.trophy->run("更新奖杯进度");
    showTrophyLook();
}

void ActivityMainPage::handleTrophyClaimedEvent(const TrophyClaimedEvent& trophy) {
    // Without a live anchor the popup hangs under the page's parent node.
    _popup.open(ActivityConfig::trophyPageDrovikFile, (_popupAnchor ? _popupAnchor : _parentNode).get(), trophy);
}

// ---- Another month

bool ActivityMainPage::_isFirstLaterDate(int year1, int month1, int year2, int month2) {
    // Pairs compare the year first and the month only within the same year: (2025, 1) is later
    // than (2024, 12). Equal months are not later, so both limits can be shown but not passed.
    return std::pair(year1, month1) > std::pair(year2, month2);
}

bool ActivityMainPage::hasPreviousMonth() const {
    return _isFirstLaterDate(_shown.year, _shown.month, _earliestMonth.first, _earliestMonth.second);
}

bool ActivityMainPage::hasNextMonth() const {
    return _isFirstLaterDate(_realMonth.first, _realMonth.second, _shown.year, _shown.month);
}

void ActivityMainPage::handleOnClickChangeMonthEvent(const MainPageClickChangeMonthEvent& event) {
    // Tests and sets at once, so further clicks are ignored until `finishSwitch` clears the flag.
    if (std::exchange(_isSwitching, true)) return;
    _initCurrentInputDateInfo(event.year, event.month, DateInfo::lastOpenDay(event.year, event.month),
                              event.signInDays);
    _shown.trophies = event.trophies;
    // Built beside the month at rest, whose scenes stay in `_current` until the movement ends.
    createCalendar(_sliding);
    createTrophy(_sliding);
    setYearAndMonth(_frame.getScene());
    _frame.run(event.isPreviousMonth ? "切换到上月" : "切换到下月");
}

void ActivityMainPage::finishSwitch() {
    // Without a switch under way this returns early; otherwise a repeated call would close the
    // month at rest.
    if (!std::exchange(_isSwitching, false)) return;
    // The old scenes must close before the swap, since afterwards `_current` holds the new ones.
    _destroyCalendarLayer(*_current.calendar);
    _destroyTrophyLayer(*_current.trophy);
    _frame.run("更新");
    // The nodes are held weakly and may be gone; then the scene stays in `_sliding`.
    if (_current.calendarNode) moveUnder(*_current.calendarNode.get(), _sliding.calendar, _current.calendar);
    if (_current.trophyNode) moveUnder(*_current.trophyNode.get(), _sliding.trophy, _current.trophy);
    showTrophyLook();
    // Has to follow the move, because `calendarOf` answers the scene in `_current` for `_shown`.
    _refreshCalendar(_shown);
    runFunction(_progressBar.get(), "更新进度条进度");
    showMonthButtons();
}

}  // namespace dsi_activity
