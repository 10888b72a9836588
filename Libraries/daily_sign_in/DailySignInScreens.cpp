// The calendar's icon and pages: who opens them, and where their requests go.

#include "base/Once.h"
#include "daily_sign_in/DailySignInActivity.h"
#include "daily_sign_in/views/ActivityIcon.h"
#include "daily_sign_in/views/ActivityMainPage.h"
#include "daily_sign_in/views/ActivityRewardPage.h"
#include "daily_sign_in/views/ActivityTrophyPage.h"
#include "daily_sign_in/views/ActivityViewModel.h"
#include "engine/pictures/TextureCache.h"

namespace dsi_activity {

namespace {

constexpr char DrawJob[] = "DailySignIn_DeferredDraw", TickJob[] = "DailySignInActivityIconTimer";
constexpr float DrawDelay = 0.01f, TickInterval = 1;
/// Ticks right at the turn of a second would fall now before and now after it, and the countdown would stumble.
constexpr float TickMargin = 0.05f;

}  // namespace

// ---- The icon

void DailySignInActivity::createIconView() {
    if (_isIconCreated || !_isReady) return;
    if (_delegate) _delegate->onCreateIcon();
    _model->startActivity();
    _createIconView();
}

void DailySignInActivity::_createIconView() {
    _isIconCreated = true;
    _iconNode = _delegate ? _delegate->getIconNode() : nullptr;
    _icon.reset(ActivityIcon::create());
    _icon->setParentNode(_iconNode.get());
    _icon->setClickResponseCallback([this] {
        _createMainPageView();
        _model->clickedIconToday();
        refreshIconView();
    });
    const auto draw = [this](float) {
        _icon->draw();
        refreshIconView();
        _scheduleIconTimer(_iconNode.get());
    };
    if (_iconNode) _iconNode->scheduleOnce(draw, DrawJob, DrawDelay);
}

/// The tick also looks for a new day: the timer for midnight counts frames, and phones sleep at night.
void DailySignInActivity::_scheduleIconTimer(engine::Node* node) {
    const auto tick = [this](float) {
        _model->checkAndResetDaily();
        _model->getActivityTimerModel()->decreaseTime(TickInterval);
    };
    tick(0);
    node->schedule(tick, TickJob,
                   {.interval = TickInterval, .delay = DateUtils::getMicrosecondsToNextSecond() + TickMargin});
}

void DailySignInActivity::removeIcon() {
    _icon.reset();
    if (!_iconNode) return;
    _iconNode->unschedule(TickJob);
    _iconNode->unschedule(DrawJob);
}

void DailySignInActivity::onTimeChanged() {
    if (_icon) _icon->handleUpdateTimeEvent({_model->getActivityTimerModel()->getRemainTime()});
}

void DailySignInActivity::refreshIconView() {
    if (!_icon) return;
    const bool isWon = _model->getActivitySignInModel()->isSignInToday();
    _icon->handleIconButtonClickEvent({canStartActivity(), _model->isClickedIconToday(), isWon, _config->openLevel});
    if (_mainPage) _mainPage->enableChallengeButton();
}

void DailySignInActivity::enableIconButton(bool enabled) {
    if (_icon) _icon->enableIconButton(enabled);
}

// ---- The calendar

const std::vector<int>& DailySignInActivity::daysOf(DateUtils::YearMonth month) const {
    return _model->getActivitySignInModel()->getSignInDays(month.first, month.second);
}

void DailySignInActivity::_createMainPageView() {
    if (_mainPage) return;
    _mainPage.reset(ActivityMainPage::create());
    ActivityMainPage& page = *_mainPage;
    page.setParentNode(_delegate->getPopupPageNode());
    page.init(_config->startYear, _config->startMonth);
    const auto now = DateUtils::getCurrentYearMonth();
    page.handleSignInInitEvent({now.first, now.second, DateUtils::getCurrentDay(), daysOf(now)});
    page.handleTrophyInitEvent({trophies()});

    page.setCloseResponseCallback([this] { closeMainPage(); });
    page.setPopupTrophyPageResponseCallback([this] { _createPopupTrophyPageView(); });
    page.setTryShowAdToStartChallengeResponseCallback([this] {
        _delegate->tryShowAdToStartChallenge(_lifetime.guard(base::once([this](bool watched) {
            if (_mainPage) _mainPage->handleOnClickStartButtonEvent({true, watched});
        })));
    });
    page.setChallengeResponseCallback(
        [this](int year, int month, int day, bool) { _viewModel->startChallenge(year, month, day); });
    page.setSwitchToPreviousMonthResponseCallback(
        [this](int year, int month) { switchMonth(DateUtils::getPreviousMonth(year, month), true); });
    page.setSwitchToNextMonthResponseCallback(
        [this](int year, int month) { switchMonth(DateUtils::getNextMonth(year, month), false); });
    page.handlePopupMainPageEvent({});
    loadCups();
}

void DailySignInActivity::closeMainPage() {
    _mainPage.reset();
    unloadCups();
}

void DailySignInActivity::loadCups() {
    const auto arrived = _lifetime.guard([this](auto*) {
        if (!_mainPage) unloadCups();
    });
    for (const TrophyData& trophy : trophies())
        if (trophy.isWon()) engine::TextureCache::get().addImageAsync(trophy.trophyImageName, arrived);
}

void DailySignInActivity::unloadCups() const {
    const auto [year, month] = DateUtils::getCurrentYearMonth();
    for (const TrophyData& trophy : trophies())
        if (!trophy.isOf(year, month)) engine::TextureCache::get().removeTextureForKey(trophy.trophyImageName);
}

void DailySignInActivity::switchMonth(DateUtils::YearMonth target, bool isPrevious) {
    _mainPage->handleOnClickChangeMonthEvent({isPrevious, target.first, target.second, trophies(), daysOf(target)});
}

void DailySignInActivity::showMonth(DateUtils::YearMonth month) {
    const int lastDay = DateInfo::lastOpenDay(month.first, month.second);
    _mainPage->handleRefreshMainPageEvent({month.first, month.second, lastDay, daysOf(month), trophies()});
}

// ---- The cabinet

void DailySignInActivity::_createPopupTrophyPageView() {
    if (_trophyPage) return;
    _trophyPage.reset(ActivityTrophyPage::create());
    _trophyPage->setParentNode(_delegate->getPopupPageNode());
    _trophyPage->init(_config->startYear, _config->startMonth);
    _trophyPage->setCloseResponseCallback([this] { _trophyPage.reset(); });
    _trophyPage->handlePopupTrophyPageEvent({});
    if (_trophyPage) _trophyPage->handleTrophyInitEvent({trophies()});
}

// ---- The reward

void DailySignInActivity::createRewardPageView(std::function<void()> closed) {
    if (canStartActivity() && !_rewardPage) _createRewardPageView(closed ? std::move(closed) : [] {});
}

void DailySignInActivity::_createRewardPageView(std::function<void()> closed) {
    IActivityRewardModel* rewards = _model->getActivityRewardModel();
    if (!rewards->canClaimDailyReward()) return closed();
    _rewardPage.reset(ActivityRewardPage::create());
    _rewardPage->setParentNode(_delegate->getPopupPageNode());
    _rewardPage->setClaimResponseCallback([rewards](int rate) { rewards->claimDailyReward(float(rate)); });
    _rewardPage->setClaimByAdResponseCallback([this, rewards](int rate, std::function<void(bool)> done) {
        _delegate->tryShowAdToClaimDailyRewards(_lifetime.guard(base::once([=](bool watched) {
            if (watched) rewards->claimDailyReward(float(rate));
            done(watched);
        })));
    });
    _rewardPage->setCloseResponseCallback([this, closed] {
        _rewardPage.reset();  // first, as the game may answer by releasing all of this
        closed();
    });
    _rewardPage->handlePopupRewardPageEvent({rewards->getDailyRewards(), rewards->getDailyRewardsRate()});
}

}  // namespace dsi_activity
