#pragma once

#include "daily_sign_in/data/DateUtils.h"
#include "daily_sign_in/views/DateInfo.h"
#include "daily_sign_in/views/Events.h"
#include "daily_sign_in/views/Screen.h"
#include "daily_sign_in/views/TrophyPopup.h"

namespace dsi_activity {

/// The calendar: one month with its trophy, and the button that plays the selected day. It knows only what events
/// bring, and asks its owner for everything else.
class IActivityMainPage : public Page {
public:
    using Callback = std::function<void()>;
    using ChallengeCallback = std::function<void(int year, int month, int day, bool isTodayAfterVideo)>;
    /// Is told the month that is shown.
    using MonthCallback = std::function<void(int year, int month)>;

    /// No button of the page asks for it.
    void setTryShowAdToStartChallengeResponseCallback(const Callback& callback) { _tryShowAd = callback; }
    void setChallengeResponseCallback(const ChallengeCallback& callback) { _challenge = callback; }
    void setPopupTrophyPageResponseCallback(const Callback& callback) { _popupTrophyPage = callback; }
    void setSwitchToPreviousMonthResponseCallback(const MonthCallback& callback) { _switchToPrevious = callback; }
    void setSwitchToNextMonthResponseCallback(const MonthCallback& callback) { _switchToNext = callback; }

    // ---- Opening, in this order

    virtual void handleSignInInitEvent(const SignInInitEvent& event) = 0;
    virtual void handleTrophyInitEvent(const TrophyInitEvent& event) = 0;
    /// Nothing while it is open.
    virtual void handlePopupMainPageEvent(const PopupMainPageEvent& event) = 0;

    // ---- While it is open, also off stage

    virtual void handleTrophyClaimedEvent(const TrophyClaimedEvent& trophy) = 0;
    virtual void handleChanllengeCompletedEvent(const ChanllengeCompletedEvent& event) = 0;
    virtual void handleOnClickStartButtonEvent(const MainPageClickStartButtonEvent& event) = 0;
    /// Nothing while a month slides in.
    virtual void handleOnClickChangeMonthEvent(const MainPageClickChangeMonthEvent& event) = 0;
    virtual void handleRefreshMainPageEvent(const MainPageRefreshEvent& event) = 0;
    virtual void enableChallengeButton() = 0;

protected:
    Callback _tryShowAd, _popupTrophyPage;
    ChallengeCallback _challenge;
    MonthCallback _switchToPrevious, _switchToNext;
};

class ActivityMainPage : public IActivityMainPage {
public:
    using DateInfo = dsi_activity::DateInfo;

    static ActivityMainPage* create() { return new ActivityMainPage; }
    /// The earliest month that can be shown.
    void init(int startYear, int startMonth);

    void handleSignInInitEvent(const SignInInitEvent& event) override;
    void handleTrophyInitEvent(const TrophyInitEvent& event) override { _shown.trophies = event.trophies; }
    void handlePopupMainPageEvent(const PopupMainPageEvent& event) override;
    void handleTrophyClaimedEvent(const TrophyClaimedEvent& trophy) override;
    void handleChanllengeCompletedEvent(const ChanllengeCompletedEvent& event) override;
    void handleOnClickStartButtonEvent(const MainPageClickStartButtonEvent& event) override;
    void handleOnClickChangeMonthEvent(const MainPageClickChangeMonthEvent& event) override;
    void handleRefreshMainPageEvent(const MainPageRefreshEvent& event) override;
    void enableChallengeButton() override;

    /// For calendar scenes with a button of their own: tells them which kind of day is selected.
    void _refreshStartButton(DateInfo& info);
    const DateInfo& getShownMonth() const { return _shown; }

private:
    using Scene = vornutils::ScenePopup;
    using Scripts = drovik::QuiverVornManager;
    using Told = vornutils::QuiverNotifyData;

    /// Where a month stands: the one at rest, or the one that slides in.
    struct Place {
        engine::WeakPtr<engine::Node> calendarNode, trophyNode;
        std::unique_ptr<Scene> calendar = std::make_unique<Scene>(), trophy = std::make_unique<Scene>();
    };

    // ---- The month (ActivityMainPage.cpp)

    void _initCurrentRealDateInfo() { _realMonth = DateUtils::getCurrentYearMonth(); }
    void _initCurrentInputDateInfo(int year, int month, int day, const std::vector<int>& days);
    void _initDefaultSelectedDay() { _shown.selectDefaultDay(); }
    static bool _isFirstLaterDate(int year1, int month1, int year2, int month2);
    bool hasPreviousMonth() const;
    bool hasNextMonth() const;
    void finishSwitch();

    // ---- What the scenes ask and tell (MainPageScenes.cpp)

    bool load(Scene& scene, const std::string& file, engine::Node* parent);
    void hear(const Told& told);
    void bind(const std::string& name, engine::Node* node);
    void fillSubScene(const std::string& name, Scripts* scene);
    void setYearAndMonth(Scripts* scene) const;
    void setProgress(Scripts* scene) const;
    void setTrophyProgress(Scripts* scene) const;
    void showMonthButtons();
    void createTrophy(Place& place);
    void showTrophyLook();
    void _destroyTrophyLayer(Scene& trophy) { trophy.close(); }

    // ---- The grid (MainPageGrid.cpp)

    static int _getDayInitOffset(int year, int month) { return DateInfo::firstCellDay(year, month); }
    DateInfo::DayType _getDayType(int day, const DateInfo& info) const;
    Scene& calendarOf(const DateInfo& info) const { return &info == &_shown ? *_current.calendar : *_sliding.calendar; }
    void createCalendar(Place& place);
    void runOnCalendar(Scene& calendar, DateInfo& info, const char* function);
    void _refreshCalendar(DateInfo& info);
    void answerCell(Scripts* cell);
    void _destroyCalendarLayer(Scene& calendar) { calendar.close(); }

    DateUtils::YearMonth _earliestMonth{2024, 1}, _realMonth;
    DateInfo _shown;
    bool _isSwitching = false;

    Scene _frame;
    Place _current, _sliding;
    TrophyPopup _popup{"destroyTrophyShowOnMainPagePopup"};
    engine::WeakPtr<engine::Node> _popupAnchor;
    engine::WeakPtr<Scripts> _progressBar, _monthButtons, _challengeButton;
};

}  // namespace dsi_activity
