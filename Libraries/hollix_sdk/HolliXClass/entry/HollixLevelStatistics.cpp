/*
 * Turns level events into counters, timers and ad state, and for sampled players into records
 * posted to the gateway. handle first has an event counted, timed and sent, then passes it to
 * LevelActionStatistics. HollixFile is the shared memory: counting writes to it, the record reads
 * from it, and an accepted answer notes there what needn't be sent again. Values in the posted
 * lists are known by their position alone, so their order must stay. Replay histories take a
 * separate, shorter path.
 */
#include "hollix_sdk/HolliXClass/statistics/HollixLevelStatistics.h"

#include <algorithm>
#include <utility>

#include "base/Log.h"
#include "base/Numbers.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdTimeCountUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/AdWorthRequestController.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace hollix::statistics;

namespace {

constexpr int RecordAction = 203, ReplayAction = 301;
constexpr size_t ListLength = 60;

HollixFile& file() {
    return *HollixFile::getInstance();
}

// This limits only what is posted. Counters, timers and ad state are kept for other players as
// well.
bool isSampled() {
    return file().getLevelStatisticsUserState() >= 1;
}

void startForAds(int level) {
    ad::AdWorthRequestController::getInstance()->onLevelStart(level);
    ad::AdUtilsBanner& banner = *ad::AdUtils::shared()->getBannerAdUtils();
    if (!banner.isRefreshFacebook()) banner.onLevelStartCheckIsShowOnlyInLevelReady();
}

void reach(int level) {
    // The comparison has to come before the new maximum is stored, or GTUser would miss the rise.
    if (file().getMaxLevel() < level) gtuser2::GTUser::getInstance()->setMaxLv(level);
    file().setMaxLevel(level);
}

json::List devicePart() {
    return {HollixUserData::getAndroidVersion(), HollixUserData::getDeviceName(), HollixUserData::getDeviceResolution(),
            HollixUserData::getCurrentLanguageCode(), HollixUserData::getCountryCode()};
}

}  // namespace

HollixLevelStatistics* HollixLevelStatistics::getInstance() {
    static auto* statistics = new HollixLevelStatistics;
    return statistics;
}

void HollixLevelStatistics::setLevelGameSpareForIndex(int index, int value) {
    // The cast turns a negative index into a huge one, so a single comparison refuses -1 as well
    // as an index past the end.
    if (size_t(index) < _levelGameSpare.size()) _levelGameSpare[index] = value;
}

void HollixLevelStatistics::setPlayerGameSpareForIndex(int index, int value) {
    if (size_t(index) < _playerGameSpare.size()) _playerGameSpare[index] = value;
}

// The result has 61 entries whatever comes in: a short list is filled with zeros, a longer one is
// cut, and `extra` lands at index 60. Three values thus become 3 values, 57 zeros and the extra.
std::vector<int> HollixLevelStatistics::sparesOf(std::vector<int> list, int extra) {
    list.resize(ListLength);
    list.push_back(extra);
    return list;
}

// ---- An event

void HollixLevelStatistics::handle(const Event& event) {
    // Indexed by the distance from LEVEL_START, so the words must stay in the order of the enum's
    // values.
    static constexpr const char* Words[] = {"started", "finished", "failed", "quit", "replayed"};
    base::log::info("sdk", "level %d %s in group %d", event.level, Words[event.kind - LEVEL_START], event.type);
    _levelInfoEvent(event);
    _levelAction_statistics(event.type, event.level, event.kind);
}

void HollixLevelStatistics::_levelAction_statistics(int type, int level, LEVEL_STATE state) {
    LevelActionStatistics::getInstance()->levelActionHandle(type, level, state);
}

void HollixLevelStatistics::_levelInfoEvent(const Event& event) {
    // Counting comes before the record is built, so a finished level already shows in the maximum
    // level that playerPart reads.
    count(event);
    HollixUserData::setCurLevel(event.level);
    // Taken even for players who aren't sampled, because this call also starts and stops the
    // timers.
    const int duration = takeDuration(event);
    if (event.kind == LEVEL_FAIL) HollixFile::addLevelFailNum(event.level);
    if (event.kind == LEVEL_QUIT) HollixFile::addLevelQuitNum(event.level);
    if (!isSampled()) return;
    send(event, duration);
    // A level event is also the occasion to repeat stored sessions that are not under way.
    UnityEventManager::GetUnityEventManager()->scanUnityEventLogSend();
}

void HollixLevelStatistics::count(const Event& event) {
    gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    ad::AdUtils& ads = *ad::AdUtils::shared();
    switch (event.kind) {
        case LEVEL_START:
            file().aLSN();
            // Clears what an earlier ad may have left set, so a new level doesn't begin with an ad
            // marked as showing.
            ads.setAdShowing(false);
            ads.setAdShowingVideo(false);
            user.addStartLevel(event.level);
            startForAds(event.level);
            break;
        case LEVEL_FINISH:
            file().aLFN();
            user.addWinLevel(event.level, event.values[0], event.details);
            // A win opens the next level: finishing level 10 reaches 11. The clamped addition
            // keeps the highest int from overflowing.
            reach(base::addClamped(event.level, 1));
            // Returning here skips the reach below, which is for the kinds that don't open a new
            // level.
            return ads.preloadAllAdWithPageCheckFalse();
        case LEVEL_FAIL:
            user.addFailLevel(event.level, event.details);
            break;
        case LEVEL_QUIT:
            user.addQuitLevel(event.level, event.details);
            break;
        case LEVEL_REPLAY:
            user.addReplayLevel(event.level, event.details);
            break;
    }
    reach(event.level);
}

/// Starts or ends all that times a level.
int HollixLevelStatistics::takeDuration(const Event& event) {
    if (event.kind == LEVEL_START) {
        _curEnterLevelTimeSec = getTime();
        _levelStart = base::clock::Moment::now();
        HollixSdk::getInstance()->levelStart(event.level);
        ad::AdTimeCountUtils::getInstance()->setLevelStartTime();
        return 0;
    }
    // -1 means that no level is being timed. A start followed by a failure 42 s later gives 42,
    // while a quit after that without a new start gives 0.
    const int duration = _curEnterLevelTimeSec == -1 ? 0 : int(_levelStart.seconds());
    ad::AdTimeCountUtils::getInstance()->countLevelStartTime();
    // A replay stops the timers but isn't reported as the end of a level.
    if (event.kind != LEVEL_REPLAY) HollixSdk::getInstance()->levelEnd(event.level, event.kind - LEVEL_START);
    _curEnterLevelTimeSec = -1;
    ad::event::AdWorthEventDataUtils::getInstance()->updatetLastStartLevelTimeStampSeconds();
    return duration;
}

// ---- Its record

void HollixLevelStatistics::send(const Event& event, int duration) const {
    // Read once and given to both parts, so they can't differ by a second.
    const int age = HollixTool::getIntervalSecForFirstLaunch();
    json::Object record{
        {"p", HollixPlatform::getPackageName()},
        {"f", levelPart(event, duration, age)},
        {"g", playerPart(event, age)},
        {"rl", event.level},
    };
    // The device's details go along until a record has been accepted, then no more.
    if (!file().isDeviceInfoSendFinished_levelStatistics()) record["h"] = devicePart();
    if (!event.replay.empty() && !HollixFile::isSendScreenRecordFinished(event.level))
        record["r"] = HollixTool::compress(event.replay);

    // Copies three values instead of the event, which may be gone when the answer arrives.
    const auto answered = [type = event.type, level = event.level, kind = event.kind](const std::string& answer) {
        // Without acceptance nothing is noted, so the clicks of the level before and the device's
        // details go out again with a later record.
        if (!isAccepted(answer)) return;
        HollixFile::setFirstLevelState(type, level, kind);
        HollixFile::setLevelAdClickSendFinished(level - 1);
        HollixFile::setLevelAdClick(level - 1, 0);
        file().setDeviceInfoSendFinish_levelStatistics(true);
    };
    HollixNet::getInstance()->post(NET_ACT_LEVEL_INFO, formOf(RecordAction, std::move(record)), answered, 1, 5);
}

json::List HollixLevelStatistics::levelPart(const Event& event, int duration, int age) const {
    // Clicks, failures and quits are those of the level before, so a record for level 8 carries
    // the ones of level 7. Failures and quits are cut to 0 or 1: seven failures count as 1. Entry
    // 14 is 1 only when there were clicks and they haven't been noted as sent.
    const int before = event.level - 1, clicks = HollixFile::getLevelAdClick(before);
    json::List part{
        /*  0 */ event.level,
        /*  1 */ HollixUserData::getAppVersion(),
        /*  2 */ event.type,
        /*  3 */ int(event.kind),
        /*  4 */ int(HollixFile::getFirstLevelState(event.type, event.level, event.kind)),
        /*  5 */ duration,
        /*  6 */ age,
        /*  7 */ event.values[0],
        /*  8 */ event.values[1],
        /*  9 */ event.values[2],
        /* 10 */ event.values[3],
        /* 11 */ event.values[4],
        /* 12 */ std::min(HollixFile::getLevelFailNum(before), 1),
        /* 13 */ clicks,
        /* 14 */ int(clicks >= 1 && !HollixFile::getLevelAdClickSend(before)),
        /* 15 */ 0,
        /* 16 */ std::min(HollixFile::getLevelQuitNum(before), 1),
        /* 17 */ 0,
        /* 18 */ 0,
        /* 19 */ 0,
    };
    // The spares begin at index 20. Those of the event take the place of the stored ones and are
    // not mixed with them.
    if (event.spares.empty()) part.insert(part.end(), _levelGameSpare.begin(), _levelGameSpare.end());
    part.insert(part.end(), event.spares.begin(), event.spares.end());
    return part;
}

json::List HollixLevelStatistics::playerPart(const Event& event, int age) const {
    // A zero holds its place in the list, so taking one out would shift what follows. The player's
    // first six spares fill 13 to 18.
    return {
        /*  0 */ HollixUserData::getRandomUUID(),
        /*  1 */ file().getMaxLevel(),
        /*  2 */ file().getTotalAdShowNum(),
        /*  3 */ file().getTotalInterstitialAdClickNum(),
        /*  4 */ event.values[4],
        /*  5 */ HollixUserData::getAppVersion(),
        /*  6 */ age,
        /*  7 */ 0,
        /*  8 */ file().getTotalBannerAdClickNum(),
        /*  9 */ file().getTotalInterstitialAdValidClickNum(),
        /* 10 */ file().getTotalInterstitialAdValidClickNum_admob(),
        /* 11 */ file().getTotalInterstitialAdValidClickNum_facebook(),
        /* 12 */ file().getTotalInterstitialAdClickNum_admob(),
        /* 13 */ _playerGameSpare[0],
        /* 14 */ _playerGameSpare[1],
        /* 15 */ _playerGameSpare[2],
        /* 16 */ _playerGameSpare[3],
        /* 17 */ _playerGameSpare[4],
        /* 18 */ _playerGameSpare[5],
        /* 19 */ getUpladReplayFirstTime(),
        /* 20 */ event.type,
        /* 21 */ HollixUserData::getFirstAppVersion(),
        /* 22 */ file().getTotalInterstitialAdClickNum_facebook(),
        /* 23 */ 0,
    };
}

int64_t HollixLevelStatistics::getUpladReplayFirstTime() {
    static constexpr char Key[] = "UploadReplayFirstTime";
    // Zero stands for "not stored yet". The first call saves the midnight of its day, and later
    // calls return that same time, whatever day it is.
    if (const int stored = HollixPlatform::getLongForKey(Key, 0)) return stored;
    const int64_t midnight = localMidnight();
    HollixPlatform::setLongForKey(Key, int(midnight));
    return midnight;
}

void HollixLevelStatistics::statistics_uploadReplay(int type, int level, REPLAY_STATE state, Text replay, int v1,
                                                    int v2, int v3, int v4, int v5, int v6, int v7, int v8) {
    base::log::info("sdk", "history of group %d", type);
    if (!isSampled()) return;
    const json::Object record{
        {"p", HollixPlatform::getPackageName()},
        // The gateway reads the second value before the first.
        {"p_i", json::List{getUpladReplayFirstTime(), HollixUserData::getRandomUUID(), HollixUserData::getAppVersion(),
                           type, level, state, v2, v1, v3, v4, v5, v6, v7, v8}},
        {"r", replay.empty() ? "" : HollixTool::compress(replay)},
    };
    // No callback is given, so a failed upload leaves no note and isn't told to the caller.
    HollixNet::getInstance()->post(NET_ACT_LEVEL_REPLAY, formOf(ReplayAction, record), nullptr, 1, 5);
}
