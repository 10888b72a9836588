/*
 * Reports retention to the server: a record of numbered slots that falls due daily, and a short
 * one about the last login day. Both rest on the server's date. Resuming, pausing and host
 * messages ask for the main record; sendRequest then passes the throttle, fetches the date if it
 * is 0, brings the return bits up to date and posts. A day is closed, and one-off fields are
 * marked as sent, in the answer callbacks, so a post that is not accepted leaves them open. init
 * has to come first, as it loads the days and bits used here.
 */
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"

#include <utility>

#include "engine/events/EventDispatcher.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/gateway/HollixNet.h"
#include "hollix_sdk/HolliXClass/gateway/ServerSendController.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/GTUser.h"
#include "hollix_sdk/HolliXClass/statistics/tools/AdFigures.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

using namespace hollix::statistics;

namespace {

constexpr char ServerDateKey[] = "ReturnServerLoginDate2", Session[] = "RetainedSession";
constexpr auto Throttle = ServerSendController::SERVER_TYPE_RETAINED;
constexpr int RecordAction = 304, PostRetryCount = 3, LongestPause = 120;

// Both kinds of record have this shape, with the slots under "i" and the package name under "p".
json::Value wrap(json::List slots) {
    return json::Object{{"i", std::move(slots)}, {"p", HollixPlatform::getPackageName()}};
}

std::string countryCode() {
    const std::string code = HollixPlatform::getCountryCode();
    return code.empty() ? HollixPlatform::getDeviceCountryCode() : code;
}

void listen(const char* message, auto handler) {
    engine::EventDispatcher::get().addCustomListener(message, handler);
}

}  // namespace

int HollixRetained::Stored::get() {
    // A missing key reads as 0, which differs from Unread, so the store is not asked again for it.
    if (value == Unread) value = isLong ? getLongForKey(key, 0) : getIntForKey(key, 0);
    return value;
}

void HollixRetained::Stored::set(int number) {
    value = number;
    isLong ? setLongForKey(key, number) : setIntForKey(key, number);
}

HollixRetained* HollixRetained::getInstance() {
    // Created with new and never deleted, because the listeners and answer callbacks keep a plain
    // pointer to it.
    static auto* retained = new HollixRetained;
    return retained;
}

void HollixRetained::init() {
    // Loading precedes listening, since a message may lead straight to a record made from these
    // values.
    load();
    _totalMemory = HollixPlatform::getTotalMemory();
    _serverTimeRequesting = false;

    // Sends without the mark: today's bit is not set and the day stays due, so a later resume or
    // pause still sends the full record. Missing user data is ignored.
    listen("NetworkOnChange", [this](engine::CustomEvent* event) {
        const auto* state = static_cast<const std::string*>(event->getUserData());
        if (state && string2Int(*state) == 1 && isIntervalSendDayFinished()) sendRequest(false);
    });
    listen("resetSendDay", [this](auto*) { resetSendDay(); });
    listen("handSendRequest", [this](auto*) { handSendRequest(); });
    // The reset must come first, because handSendRequest sends nothing on a day that is already
    // closed.
    listen("resetSendDayAndhandSendRequest", [this](auto*) {
        resetSendDay();
        handSendRequest();
    });
}

void HollixRetained::initRetainedFromPlatformDataIOS() {
    importFromIOS();
    if (getIntForKey("VORNFirstVersion", 0) < 1) return;
    const int sent = int(HollixPlatform::getIOSDateForKey("VORNSendedDate"));
    // Goes into the cached value alone and is not written to the store. A date of 0 leaves Unread,
    // so the next get() asks the store instead.
    _sendDay.value = sent != 0 ? sent : Stored::Unread;
}

// ---- Sessions

void HollixRetained::applicationOnResume() {
    // Without a date this goes directly to the fetch and skips the throttle check that sendRequest
    // begins with.
    if (isIntervalSendDayFinished()) getServerLoginDate() != 0 ? sendRequest(true) : saveTimeForServer();
    enterGame();
}

void HollixRetained::applicationOnPause() {
    exitGame();
    handSendRequest();
}

void HollixRetained::enterGame() {
    HollixTool::getInstance()->setStartTime(Session);
    // On the very first login there is no earlier day to report, so today is entered before the
    // comparison below.
    if (_lastLoginDay == 0) setLastLoginDay(today());
    if (_lastLoginDay != today()) sendEverydayRequest();
    // With no exit time stored the gap is counted from 0, so a first start is a login too. A gap
    // of exactly 120 seconds is not.
    if (getTime() - _exitGameTime.get() > LongestPause) addLoginNumForDay(today());
}

void HollixRetained::exitGame() {
    _exitGameTime.set(getTime());
    const int seconds = HollixTool::getInstance()->getIntervalTimeForStart(Session);
    // Spans of zero, below zero, or of a whole day and more are dropped, so a clock that was moved
    // cannot distort the day's total.
    if (seconds >= 1 && seconds < SecondsPerDay) addUseSecForDay(today(), seconds);
}

// ---- Sending

void HollixRetained::handSendRequest() {
    if (isIntervalSendDayFinished()) sendRequest(true);
}

void HollixRetained::saveTimeForServer() {
    // The exchange tests and sets the flag in one step; a second caller leaves while the first
    // request is still open.
    if (std::exchange(_serverTimeRequesting, true)) return;
    const auto answered = [this](Text answer) {
        putServerLoginDate(json::parse(answer)["data"].asInt());
        // Without a date this would ask again at once, if the request were over already.
        sendRequest(true);
        _serverTimeRequesting = false;
    };
    HollixNet::getInstance()->sendHttp(NET_ACT_RETENTION_TIME, "", answered, 1, 3);
}

void HollixRetained::sendRequest(bool markToday) {
    if (!ServerSendController::getInstance()->isSendCheckOk(Throttle)) return;
    if (getServerLoginDate() == 0) return saveTimeForServer();
    // createReturnArray sets and stores today's bit before the post, so the bit stays even if the
    // post fails. The other branch at most reloads the stored bits.
    markToday ? createReturnArray() : freshReturnArray(getCurIntervalLoginDay());

    const std::string googleId = isSendGoogleIdFinished() ? "" : HollixFile::getInstance()->getDeviceId();
    // hasId is fixed at sending time: the id counts as sent only if this very post carried one.
    const auto answered = [this, markToday, hasId = !googleId.empty()](Text answer) {
        if (!isAccepted(answer)) return;
        if (!isSendDeviceInfoFinished()) setSendDeviceInfoFinished();
        if (hasId && !isSendGoogleIdFinished()) setSendGoogleIdFinished();
        if (markToday) setSendDay();
        ServerSendController::getInstance()->onSendSuccess(Throttle);
    };
    HollixNet::getInstance()->post(NET_ACT_RETENTION_REPORT, formOf(RecordAction, wrap(makeRecord(googleId))), answered,
                                   PostRetryCount, 5);
}

// A slot is known by its position alone, so nothing may be left out or inserted without moving all
// that follows. The date is read straight from the member, which sendRequest has filled by then.
json::List HollixRetained::makeRecord(Text googleId) {
    HollixFile& file = *HollixFile::getInstance();
    const gtuser2::GTUser& user = *gtuser2::GTUser::getInstance();
    auto& source = *adsource::AdSourceUtils::getInstance();
    // After the device details were accepted once, these slots hold an empty text and the platform
    // is not asked; the positions stay as they are.
    const auto once = [this](auto ask) { return isSendDeviceInfoFinished() ? std::string() : ask(); };
    json::List slots;
    const auto add = [&](const auto& values) { slots.insert(slots.end(), values.begin(), values.end()); };

    add(json::List{
        /*  0 */ getRandomUUID(),
        /*  1 */ _serverLoginDate,
    });
    add(/* 2 to 11 */ _returnArray);
    add(json::List{
        /* 12 */ _firstVersionCode,
        /* 13 */ HollixPlatform::getAppVersion(),
        /* 14 */ once(HollixPlatform::getDeviceName),
        /* 15 */ once(HollixPlatform::getDeviceResolution),
        /* 16 */ once(HollixTool::getCurrentLanguageCode),
        /* 17 */ once(countryCode),
        /* 18 */ once(HollixPlatform::getAndroidVersion),
        /* 19 */ source.getCurrentChannel(),
        /* 20 */ googleId,
        /* 21 */ source.getCurrentSubChannelFrom(),
        /* 22 */ source.getCurrentSubChannelCreative(),
        /* 23 */ source.getCurrentCountry(),
        /* 24 */ finiteOrZero(source.getCurrentPrice()),
        /* 25 */ adWorthCountry(),
    });
    // Eleven zeros keep the places, so that the ad figures start at 26 + 11 = 37.
    add(/* 26 to 36, reserved */ std::array<int, 11>{});
    add(/* 37 to 60 */ adFigures());
    add(json::List{
        /* 61 */ user.getUserTotalUseCount(),
        /* 62 */ user.getUserTotalUseDays(),
        /* 63 */ _f2i_1000(user.getUserTotalPaySum()),
        /* 64 */ user.getUserTotalPayCount(),
        /* 65 */ user.getUserTotalCostGems(),
        /* 66 */ user.getUserTotalGotGems(),
        /* 67 */ file.gLSN(),
        /* 68 */ file.gLFN(),
        /* 69 */ file.gASSN(),
        /* 70 */ file.getTotalInterstitialAdClickNum(),
        /* 71 */ _totalMemory,
        /* 72 */ file.getGameTotalTimeSec(),
        /* 73 */ file.getMaxLevel(),
        /* 74 */ file.getTotalAdShowNum(),
        /* 75 */ _group1_10,
    });
    return slots;
}

void HollixRetained::sendEverydayRequest() {
    // No fetch is started here. The last login day stays as it was, so a later enterGame tries
    // again.
    if (getServerLoginDate() == 0) return;
    // The cast widens the day count before the multiplication, so the product is formed in 64
    // bits.
    const int64_t date = _serverLoginDate + int64_t(getIntervalLoginDayForDay(_lastLoginDay)) * SecondsPerDay;
    const json::Value record =
        wrap({today(), date, getUseSecForDay(_lastLoginDay), getLoginNumForDay(_lastLoginDay), _group1_10});
    // The day is taken at sending time. If the answer arrives after midnight, the new day still
    // differs from the stored one and gets its own report.
    const auto answered = [this, day = today()](Text answer) {
        if (isAccepted(answer)) setLastLoginDay(day);
    };
    HollixNet::getInstance()->sendHttp(NET_ACT_RETENTION_DAILY, record.toText() + "]&test=1", answered);
}

// ---- Values

void HollixRetained::setLevelType(int type) {
    // An unchanged type must not make the record due again.
    if (type == getLevelType()) return;
    _levelType.set(type);
    resetSendDay();
}

void HollixRetained::setIntSpare(int index, int value) {
    // The cast turns a negative index into a huge one, so this one comparison covers both ends.
    if (size_t(index) >= _intSpares.size()) return HXASSERT(false, "setIntSpare (index) 不在数组范围内!!!");
    // Stores the new value and compares the old one with it; if they are equal, nothing is saved
    // or made due.
    if (std::exchange(_intSpares[index], value) == value) return;
    saveIntSpareList();
    resetSendDay();
}

void HollixRetained::setStringSpare(int index, Text text) {
    if (size_t(index) >= _stringSpares.size()) return HXASSERT(false, "setStringSpare index 不在数组范围内!!!");
    if (std::exchange(_stringSpares[index], text) == text) return;
    saveStringSpareList();
    resetSendDay();
}

int64_t HollixRetained::getServerLoginDate() {
    // 0 stands for unknown, so the store is asked on each call until it has a date.
    if (_serverLoginDate == 0) _serverLoginDate = getLongForKey(ServerDateKey, 0);
    return _serverLoginDate;
}

void HollixRetained::putServerLoginDate(int64_t date) {
    _serverLoginDate = date;
    setLongForKey(ServerDateKey, date);
}

std::string HollixRetained::getRandomUUID() {
    return HollixFile::getInstance()->getRandomUUID();
}

int HollixRetained::_f2i_1000(float amount) {
    return thousandths(amount);
}
