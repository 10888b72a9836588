// What `HollixSdk` does as the application comes and goes, and around levels. The order counts: later steps read what
// earlier ones have stored.

#include <algorithm>
#include <utility>

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"
#include "hollix_sdk/HolliXClass/entry/HollixDelegate.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/entry/Steps.h"
#include "hollix_sdk/HolliXClass/entry/VornMusic.h"
#include "hollix_sdk/HolliXClass/gateway/ServerSendController.h"
#include "hollix_sdk/HolliXClass/hot_update/HotUpdateController.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"
#include "hollix_sdk/HolliXClass/statistics/reports/UserBehaviorData.h"
#include "hollix_sdk/HolliXClass/statistics/tables/GameTimeDataMonitor.h"
#include "hollix_sdk/HolliXClass/statistics/tables/LevelActionStatistics.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using hollix::runSteps;
using vornAnalytics::VornGoogleAnalytics;

namespace {

// Ten hours, 36,000 seconds: the most that one count can add to the play time.
constexpr int LongestPlaySeconds = 10 * 3600;

UserBehaviorData& behavior() {
    return *UserBehaviorData::getInstance();
}

// Guards the analytics steps of both hooks: while either kind of ad shows, neither the pause nor
// the resume is passed on. Each hook asks anew when that step's turn comes.
bool isNoAdShowing() {
    return !ad::AdUtils::shared()->getAdShowing() && !ad::AdUtils::shared()->getAdShowingVideo();
}

int secondsSince(const char* moment) {
    return HollixTool::getInstance()->getIntervalTimeForStart(moment);
}

// Adds the seconds since `GameTotalTime` to the stored total and to the current play. 600 seconds
// add 600, while 40,000 add 36,000. The moment isn't moved here, so `restartPlayTime` must follow
// before the next count, or the same seconds would be added twice.
void countPlayTime() {
    const int seconds = std::min(secondsSince(hollix::GameTotalTime), LongestPlaySeconds);
    HollixFile::getInstance()->addGameTotalTimeSec(seconds);
    HollixUserData::getInstance()->addCurPlayGameTimeSec(seconds);
}

// Follows a count: as the last step of `levelEnd`, or on the return to the foreground. In the
// second case the time spent in the background stays out of the play time.
void restartPlayTime() {
    HollixTool::getInstance()->setStartTime(hollix::GameTotalTime);
}

// Both ends of a level and both ends of a shot come through here.
void storeDay() {
    GameTimeDataMonitor::getInstance()->onLeverStartOrEnd();
}

// The false tells this report from that of the start, which passes true.
void sendBehavior() {
    behavior().sendUserInfo();
    behavior().sendGameOutInfo(false);
}

void sendLevel() {
    behavior().sendPlayLevelInfo();
}

// Clears what the last attempt left behind. State 0 stands until `endAttempt` puts the result in
// its place.
void beginAttempt() {
    behavior().resetCurShootStepNum();
    behavior().setCurLevelStar(0);
    behavior().setCurGameState(0);
    behavior().resetCurAreaVer2();
}

// Measures from the moment that `levelStart` has set, so it needs that call first. One reading
// serves both the stored total and the record of this attempt, which therefore agree.
void endAttempt(int result) {
    const int seconds = secondsSince(hollix::LevelTotalTime);
    HollixFile::getInstance()->addLevelTotalTimeSec(seconds);
    behavior().setCurPlayLevelTimeSec(seconds);
    behavior().setCurGameState(result);
}

/// Such as ",2,850,120,300@10,20,300,400,1,2,3,4,5": its number and time, the times of its moves, the corners of its
/// area, and five counts. The lines of an attempt are joined, so all but the first begin with a comma.
std::string describeShot() {
    UserBehaviorData& shot = behavior();
    const int step = shot.getCurShootStepNum();
    // Counted from `levelShootStart`, which sets this moment anew for each shot.
    const int milliseconds = HollixTool::getInstance()->getIntervalTimeMsecForStart(hollix::CurShootTime);
    std::string moves = shot.getCurMoveTimeMsecString();
    // The list of times ends in a separator: "120,300," becomes "120,300". The test is needed
    // because `pop_back` on an empty string is undefined.
    if (!moves.empty()) moves.pop_back();
    // The corners lose their fractions when they are written: 10.7 becomes 10.
    const engine::Vec2 low = shot.getCurAreaMinVec2(), high = shot.getCurAreaMaxVec2();
    // Without moves their place stays empty but its comma remains, as in
    // "1,850,@10,20,300,400,1,2,3,4,5", so the other fields keep their positions. Step 1 opens the
    // joined text and so has no comma before it.
    return base::format("%s%d,%d,%s@%d,%d,%d,%d,%d,%d,%d,%d,%d", step == 1 ? "" : ",", step, milliseconds,
                        moves.c_str(), int(low.x), int(low.y), int(high.x), int(high.y), shot.getCurClickSwapNum(),
                        shot.getCurShootCollisionNum(), shot.getCurShootExplodeNum(), shot.getCurShootDropNum(),
                        shot.getCurContinueShootNum());
}

}  // namespace

// clang-format off
void HollixSdk::applicationDidEnterBackground() {
    // The play time is counted before the behaviour is sent, so the report goes out after the
    // totals have been brought up to date. The analytics step asks about ads after the ads have
    // had their own pause.
    runSteps("sdk background", {
        {"throttle", [] { ServerSendController::getInstance()->resetAllOnPause(); }},
        {"ads", [] { ad::AdUtils::shared()->onPause(); }},
        {"user record", [] { gtuser2::GTUser::getInstance()->onPause(); }},
        {"worth log", [] { ad::AdWorthLogSender::getInstance()->onAppPause(); }},
        {"ad timers", [] { ad::AdTimeCountUtils::getInstance()->onAppPause(); }},
        {"play time", countPlayTime},
        {"day", [] { GameTimeDataMonitor::getInstance()->onApplicationPause(); }},
        {"running level", [] { LevelActionStatistics::getInstance()->onPause(); }},
        {"behaviour", sendBehavior},
        {"level report", sendLevel},
        {"retention", [] { HollixRetained::getInstance()->applicationOnPause(); }},
        {"analytics", [] { VornGoogleAnalytics::getInstance()->onAppPause(); }, isNoAdShowing},
        {"event log", vornlog::onPause},
    });
    // Read by `applicationWillEnterForeground` alone, which resumes analytics only after a real
    // stay in the background.
    _enteredBackground = true;
}

void HollixSdk::applicationWillEnterForeground() {
    // Takes the flag and clears it in one go. A second call without a background between them gets
    // false. The step's lambda holds a copy of the answer, since the member is already reset by
    // then.
    const bool wasInBackground = std::exchange(_enteredBackground, false);
    runSteps("sdk foreground", {
        {"analytics", [] { VornGoogleAnalytics::getInstance()->onAppResume(); },
            [=] { return isNoAdShowing() && wasInBackground; }},
        {"ads", [] { ad::AdUtils::shared()->onResume(); }},
        {"day", [] { GameTimeDataMonitor::getInstance()->onApplicationResume(); }},
        {"user record", [] { gtuser2::GTUser::getInstance()->onResume(); }},
        {"worth log", [] { ad::AdWorthLogSender::getInstance()->onAppResume(); }},
        {"play time", restartPlayTime},
        {"ad timers", [] { ad::AdTimeCountUtils::getInstance()->onAppResume(); }},
        {"retention", [] { HollixRetained::getInstance()->applicationOnResume(); }},
        {"unsent conversions", [] { UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend(); }},
        {"event log", vornlog::onResume},
        {"hot update", [] { HXHotUpdate::HotUpdateController::getInstance()->onResume(); }},
    });
}

void HollixSdk::levelStart(int level) {
    // The moment is set first, since `endAttempt` and `levelShootStart` measure from it. The old
    // attempt's figures are cleared before the level report, which would otherwise go out with
    // them.
    runSteps("sdk attempt", {
        {"timer", [] { HollixTool::getInstance()->setStartTime(hollix::LevelTotalTime); }},
        {"count of plays", [=] { HollixFile::getInstance()->addPlayNumForLevel(level); }},
        {"day", storeDay},
        {"new record", beginAttempt},
        {"level report", sendLevel},
    });
}

void HollixSdk::levelEnd(int level, int result) {
    // Time and result are stored before the level report, and the play time is counted before the
    // behaviour is sent. The play clock restarts last, so the next count begins where this level
    // ended.
    runSteps("sdk attempt", {
        {"consent", [=] { ad::AdConfig::autoCheckPrivacyBanner(level); }},
        {"level time", [=] { endAttempt(result); }},
        {"level report", sendLevel},
        {"play time", countPlayTime},
        {"behaviour", sendBehavior},
        {"day", storeDay},
        {"timer", restartPlayTime},
    });
}
// clang-format on

void HollixSdk::applicationDidBecomeActive() {
    hollix::VornMusic::getInstance()->onAppBecomeActive();
    // The status is told whenever the application becomes active, not just after a request, as the
    // player may have changed it in the system's settings meanwhile. Before `init` there is nobody
    // to tell.
    if (HollixDelegate* delegate = getHollixDelegate()) delegate->attAuthorizationCallback(getATTAuthorizationStatus());
}

// Opens the record of one shot. The step number rises first, and the counts that `describeShot`
// will write begin again. They stay readable after `levelShootEnd`, until the next shot starts.
void HollixSdk::levelShootStart() {
    UserBehaviorData& shot = behavior();
    shot.addCurShootStepNum();
    HollixTool::getInstance()->setStartTimeMsec(hollix::CurShootTime);
    // The attempt's time so far, renewed with each shot; `endAttempt` replaces it with the final
    // one.
    shot.setCurPlayLevelTimeSec(secondsSince(hollix::LevelTotalTime));
    shot.resetCurMoveTimeMsecString();
    shot.resetCurClickSwapNum();
    shot.resetCurShootCollisionNum();
    shot.resetCurShootExplodeNum();
    shot.resetCurShootDropNum();
    shot.resetCurContinueShootNum();
    shot.resetCurShootScoreNum();
    storeDay();
}

void HollixSdk::levelShootEnd() {
    const int level = HollixUserData::getCurLevel();
    // The line is filed under the level and its number of plays, which `levelStart` has raised, so
    // a second attempt at the same level doesn't mix with the first.
    behavior().addLevelInfoForShootStep(level, HollixUserData::getPlayNumForLevel(level), describeShot());
    storeDay();
    // It must come after `describeShot` has read the corners. As `levelShootStart` doesn't clear
    // them, whatever is added to the area between two shots belongs to the later one.
    behavior().resetCurAreaVer2();
}
