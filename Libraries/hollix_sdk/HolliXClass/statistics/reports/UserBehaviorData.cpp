/*
 * Gathers figures about a launch, the way to the start button and the levels played, and sends
 * them as three kinds of record. Other code fills the singleton through its setters; each sender
 * reads whatever is there at that moment, so figures must be set before the call that reports
 * them. The senders first ask `isOn`, build their own fields and leave the common ones, encryption
 * and transport to `send`.
 */
#include "hollix_sdk/HolliXClass/statistics/reports/UserBehaviorData.h"

#include <algorithm>
#include <array>

#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "hollix_sdk/HolliXClass/tools/Lists.h"

using namespace hollix::statistics;
using Player = HollixUserData;

namespace {

constexpr int LastReportedLevel = 10;

HollixFile& file() {
    return *HollixFile::getInstance();
}

// Takes the record by value, since it adds two fields of its own. The suffix is appended after
// encryption and so stays readable in the request.
void send(NET_ACT act, json::Object record, const HollixNet::Callback& answered = nullptr) {
    record["uuid"] = file().getRandomUUID();
    record["packname"] = HollixPlatform::getPackageName();
    const std::string code = HollixTool::encrypt(json::Value(std::move(record)).toText());
    HollixNet::getInstance()->sendHttp(act, code + "&test=1", answered);
}

/// It is decided by the first record after the day of the first launch.
int cameOnSecondDay() {
    // Day 0 answers 0 but stores nothing, so the question stays open. The first call on a later
    // day settles it: day 1 stores true, day 3 stores false, and later calls just read that.
    constexpr int Undecided = -2;
    if (file().getIs2DayLoginUser() == Undecided) {
        const int day = HollixTool::getIntervalDayForFirstLaunchUTC();
        if (day < 1) return 0;
        file().setIs2DayLoginUser(day == 1);
    }
    return file().getIs2DayLoginUser();
}

std::string describeDevice() {
    return Player::getDeviceName() + "," + Player::getDeviceResolution() + "," + Player::getAndroidVersion() + "," +
           HollixTool::getCurrentLanguageCode() + "," + Player::getCountryCode();
}

}  // namespace

UserBehaviorData* UserBehaviorData::getInstance() {
    static auto* data = new UserBehaviorData;
    return data;
}

bool UserBehaviorData::isOn() const {
    return HollixSdk::getInstance()->isUserBehaviorData() && _gameLevelType == ReportedLevelType;
}

void UserBehaviorData::sendUserInfo() {
    if (!isOn()) return;
    // The numbers in "usInfo" carry no names. Their position is their meaning, so the order must
    // stay.
    json::Object record{
        {"createTime", file().getFirstLaunchSec()},
        {"firstVersion", Player::getFirstAppVersion()},
        {"usInfo", joinNumbers(std::array{getTime(), Player::getLoginGameNum(),
                                          HollixTool::getIntervalSecForFirstLaunch(), Player::getGameTotalTimeSec(),
                                          Player::getLevelTotalTimeSec(), file().getMaxLevel(), cameOnSecondDay()})},
    };
    // The description goes along until an answer accepts a record. A failed request leaves the
    // flag unset, and the next record carries it again.
    if (!file().isDeviceInfoSendFinished()) record["deviceInfo"] = describeDevice();
    send(NET_ACT_BEHAVIOR_USER, std::move(record), [](const std::string& answer) {
        if (isAccepted(answer) && !file().isDeviceInfoSendFinished()) file().setDeviceInfoSendFinish(true);
    });
}

void UserBehaviorData::sendGameOutInfo(bool arm) {
    // With `arm`, the highest level decides: 10 passes, 11 returns and leaves it unarmed. Without
    // `arm`, only the flag counts, so an armed run keeps sending even after level 10 is passed.
    if (!isOn() || !(arm ? file().getMaxLevel() <= LastReportedLevel : _gameOutArmed)) return;
    _gameOutArmed = true;
    const Player& player = *Player::getInstance();
    const std::array figures{_startButtonTimeMsec, _clickNumBeforeStartButton, _skipStartAnimPosition,
                             _skipStartAnimTimeMsec, player.getCurPlayGameTimeSec()};
    json::Object record{
        {"createTime", player.getCurLoginGameTimeSec()},
        {"loginId", Player::getLoginGameNum()},
        {"loginInfo", joinNumbers(figures)},
    };
    send(NET_ACT_BEHAVIOR_GAME_OUT, std::move(record));
}

void UserBehaviorData::sendPlayLevelInfo() {
    if (!isOn()) return;
    const int level = Player::getCurLevel(), entered = Player::getCurEnterLevelTimeSec();
    // An enter time of -1 means that there is no level to report.
    if (level > LastReportedLevel || entered == -1) return;
    const int playNum = Player::getPlayNumForLevel(level);
    const std::array figures{_gameState, _playLevelTimeSec, _levelStar, _bubbles, _bubblesLeft};
    // "lvInfo" is the attempt's shot lines, then "@", then the five figures. Level and play number
    // must match those under which the shots were added, or that part is empty.
    json::Object record{
        {"createTime", entered},
        {"lvId", level},
        {"playId", playNum},
        {"loginId", Player::getLoginGameNum()},
        {"lvInfo", getLevelInfoForShootStep(level, playNum) + joinNumbers(figures)},
    };
    send(NET_ACT_BEHAVIOR_LEVEL, std::move(record));
}

void UserBehaviorData::setStartButtonTimeMsec(int time) {
    if (_startButtonTimeMsec == -1) _startButtonTimeMsec = time;
}

void UserBehaviorData::setSkipStartAnimPosition(int position) {
    _skipStartAnimPosition = position;
    _skipStartAnimTimeMsec = HollixTool::getInstance()->getIntervalTimeMsecForStart("ClickSkipAnimTime");
}

void UserBehaviorData::setCurAreaVec2(engine::Vec2 point) {
    // Each coordinate is compared on its own, so a corner need not be a touched point: (5, 9) and
    // (7, 2) give (5, 2) and (7, 9).
    _areaMin = {std::min(_areaMin.x, point.x), std::min(_areaMin.y, point.y)};
    _areaMax = {std::max(_areaMax.x, point.x), std::max(_areaMax.y, point.y)};
}

void UserBehaviorData::resetCurAreaVer2() {
    // The corners start the wrong way round so that the first point replaces both. This holds for
    // coordinates from 0 to 10000.
    _areaMin = {10000, 10000};
    _areaMax = {0, 0};
}
