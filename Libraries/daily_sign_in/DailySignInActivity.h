#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "daily_sign_in/DailySignInActivityDelegate.h"
#include "daily_sign_in/models/ActivityModel.h"
#include "daily_sign_in/views/Lifetime.h"
#include "engine/events/EventDispatcher.h"
#include "engine/values/Ref.h"

namespace dsi_activity {

class ActivityIcon;
class ActivityMainPage;
class ActivityRewardPage;
class ActivityTimerViewModel;
class ActivityTrophyPage;
class ActivityViewModel;
class DataSerializeService;
class TimerService;

struct DailySignInActivityParams {
    std::string activityId = "test_activity_001";  ///< Names the record in the save file.
    std::string configPath = "DailySignIn活动配置_模板.json";
};

/// A calendar whose days are levels, with an icon on the map and a trophy for each full month. It owns all of the
/// feature, and saves each change at once; what a full disk refuses, again when the game is put away.
class DailySignInActivity final : public IActivityModelObserver,
                                  public IActivityTimerModelObserver,
                                  public IActivitySignInModelObserver,
                                  public IActivityTrophyModelObserver,
                                  public IActivityRewardModelObserver {
public:
    /// The files of the calendar, as a worker has read them.
    struct AsyncLoadResult {
        std::string configJson, saveJson;
        std::string iconScenePath;
        bool isConfigLoaded = false, isSaveLoaded = false;
    };

    /// Null when there is no configuration. The delegate isn't owned.
    static DailySignInActivity* create(DailySignInActivityDelegate* delegate, const DailySignInActivityParams& params);

    /// Reads the files and the icon's pictures in the background. `loaded` comes once, later, on the main thread.
    static void loadDataAsync(const DailySignInActivityParams& params,
                              const std::function<void(const AsyncLoadResult&)>& loaded);
    /// As `create`, of what was read.
    static DailySignInActivity* createFromLoadResult(DailySignInActivityDelegate* delegate,
                                                     const DailySignInActivityParams& params,
                                                     const AsyncLoadResult& result);

    /// Takes icon and pages away and saves.
    void release() { delete this; }
    ~DailySignInActivity() override;

    /// Nothing when it has one. The icon shows a moment later.
    void createIconView();
    void refreshIconView();
    void enableIconButton(bool enabled);

    /// Whether the player's level is high enough.
    bool canStartActivity() const;
    bool isActivityStarted() const { return _model->isActivityStarted(); }

    /// `closed` comes when the page has gone, or at once when the configuration has no such page. Nothing at all
    /// happens below the opening level, or while the page is open.
    void createRewardPageView(std::function<void()> closed);

    // ---- What the models tell

    void onActivityStarted() override;
    void onChallengeStarted(int year, int month, int day) override;
    void onChallengeCompleted(int year, int month, int day, bool success, int failCount) override;
    void onDataChanged() override { save(); }
    void onDailyReset() override { refreshIconView(); }
    void onTimeChanged() override;
    void onDailyRewardClaimed(const Rewards& rewards) override { _delegate->onSingleDayRewardClaimed(rewards); }

private:
    DailySignInActivity(DailySignInActivityDelegate* delegate, const DailySignInActivityParams& params);

    // ---- Coming to life (DailySignInActivity.cpp, DailySignInLoading.cpp)

    bool _init();
    bool _initFromLoadResult(const AsyncLoadResult& result);
    static AsyncLoadResult _loadDataOnWorkerThreadSafe(const std::string& configPath, const std::string& savePath,
                                                       bool saveExists, const std::string& iconScenePath,
                                                       const std::vector<std::string>& preReads);
    bool _setupWithConfig(const std::string& file);
    bool takeConfig(ActivityConfig* config);
    /// With a record that isn't this calendar's, it begins anew.
    void startFrom(const ActivityData& record);
    void _registerObserver();
    void _initViewModelAndService();
    void _bindViewToViewModel();
    void save();

    // ---- Icon and pages (DailySignInScreens.cpp)

    void _createIconView();
    void _scheduleIconTimer(engine::Node* node);
    void removeIcon();
    void _createMainPageView();
    void closeMainPage();
    /// The cabinet shows all won cups at once, so they are unpacked while the calendar is open.
    void loadCups();
    /// All but this month's, which the calendar shows first.
    void unloadCups() const;
    void switchMonth(DateUtils::YearMonth target, bool isPrevious);
    void showMonth(DateUtils::YearMonth month);
    void _createPopupTrophyPageView();
    void _createRewardPageView(std::function<void()> closed);

    const std::vector<int>& daysOf(DateUtils::YearMonth month) const;
    const std::vector<TrophyData>& trophies() const { return _model->getActivityTrophyModel()->getAllTrophies(); }

    DailySignInActivityDelegate* _delegate;
    std::string _activityId, _configPath;

    // Each may use those above it, which go later.
    std::unique_ptr<ActivityConfig> _config;
    std::unique_ptr<ActivityModel> _model;
    std::unique_ptr<DataSerializeService> _dataService;
    std::unique_ptr<TimerService> _timerService;
    std::unique_ptr<ActivityTimerViewModel> _timerViewModel;
    std::unique_ptr<ActivityViewModel> _viewModel;
    std::unique_ptr<ActivityRewardPage> _rewardPage;
    std::unique_ptr<ActivityTrophyPage> _trophyPage;
    std::unique_ptr<ActivityMainPage> _mainPage;
    std::unique_ptr<ActivityIcon> _icon;

    engine::WeakPtr<engine::Node> _iconNode;  ///< Carries the icon's jobs.
    int _popupMainPageSubscriberId = -1, _timeChangedSubscriberId = -1;
    engine::RefPtr<engine::CustomListener> _backgroundListener;
    bool _isIconCreated = false, _isReady = false, _isSaved = true;
    Lifetime _lifetime;
};

}  // namespace dsi_activity
