// How the hub starts, and the way that all its events take.

#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/analytics/VornSdkEventConfig.h"
#include "hollix_sdk/HolliXClass/cloud_log/EventLog.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/DeviceIdUtils.h"

namespace vornAnalytics {

using base::clock::Moment;
using hollix::statistics::increase;
using hollix::statistics::settings;

namespace {

constexpr char EventCountKey[] = "ana20201231_logindex", AdEventCountKey[] = "ana20201231_adlogindex",
               RegisteredKey[] = "ana20201231_k1reg", AdvertisingIdKey[] = "vornAnalytics_saveUserIdfa",
               StartsKey[] = "kAppStartTimesKey";

}  // namespace

// ---- The start

VornGoogleAnalytics* VornGoogleAnalytics::getInstance() {
    if (!_myVornGoogleAnalytics) {
        // It sends while it is set up, and whoever hears that may ask for it.
        _myVornGoogleAnalytics = new VornGoogleAnalytics;
        _myVornGoogleAnalytics->init();
    }
    return _myVornGoogleAnalytics;
}

// The order matters. The counts must be loaded before registration, which may already send, number
// and store an event. The blacklist is checked after registration and before the start is
// reported, so a listed device gets no further than the first.
void VornGoogleAnalytics::init() {
    _eventCount = settings().getInt(EventCountKey);
    _adEventCount = settings().getInt(AdEventCountKey);
    _registUser();
    // Loaded so that onGotUserIDFA can compare with the id of an earlier launch.
    _advertisingId = settings().getText(AdvertisingIdKey);
    HollixPlatform::SetGoogleAnalyticsUserID(HollixUserData::getRandomUUID());
    isInAnalyticsBlacklist(DeviceIdUtils::getDeviceId());
    onAppStart();
}

// Runs to its end once per install, as the stored flag stops later launches.
void VornGoogleAnalytics::_registUser() {
    if (settings().getBool(RegisteredKey)) return;
    const int firstVersion = HollixUserData::getFirstAppVersion();
    // The install is new when the first version known is the one now running. First 120 and now
    // 120 sends ANA_kRegistUser; first 120 and now 135 sends ANA_kUpdateUser, for a player who was
    // there before this registration existed.
    const bool isNew = firstVersion == HollixUserData::getAppVersion();
    send(isNew ? ANA_kRegistUser : ANA_kUpdateUser,
         {{"first_ver", firstVersion}, {"device_memory", HollixPlatform::getTotalMemory()}});
    // Set only after the send, so a program that ends before this point registers again at its
    // next launch.
    settings().set(RegisteredKey, true);
    if (isNew) _sendTestLoginDayWeightWorthEvent();
}

void VornGoogleAnalytics::isInAnalyticsBlacklist(Text deviceId) {
    // The flag is only ever raised, so a later call with an unlisted id doesn't lift the silence.
    // An empty id matches nothing, even if the list holds one.
    if (!deviceId.empty() && std::ranges::count(_analyticsBlackList, deviceId)) _isBlacklisted = true;
}

void VornGoogleAnalytics::onGotUserIDFA(Text advertisingId) {
    if (advertisingId == _advertisingId) return;
    _advertisingId = advertisingId;
    settings().set(AdvertisingIdKey, advertisingId);
    send(ANA_kGotUserIDFA, {{"user_idfa", advertisingId}});
}

// ---- The application's life

void VornGoogleAnalytics::onAppStart() {
    // The property "app_start_time" is the number of this start and not a time: with 4 stored,
    // this start reports 5.
    const int starts = base::addClamped(settings().getInt(StartsKey), 1);
    settings().set(StartsKey, starts);
    send(ANA_kAppStart, {{"app_start_time", starts}});
}

void VornGoogleAnalytics::onAppResume() {
    _sessionStart = Moment::now();
    send(ANA_kAppOnResume, {});
}

void VornGoogleAnalytics::onAppPause() {
    // The exchange hands back the old start and begins a new span at once. A second pause without
    // a resume between them therefore doesn't count the same time twice.
    send(ANA_kAppOnPause, {{"session_time", int64_t(std::exchange(_sessionStart, Moment::now()).seconds())}});
}

// ---- Sending

std::string VornGoogleAnalytics::_getEventNameWithEventType(ANA_LOG_EVENT_TYPE type) {
#define ANA_CASE(name, number) \
    case name:                 \
        return #name;
    switch (type) { ANA_EVENT_TYPES(ANA_CASE) }
#undef ANA_CASE
    // Reached for a value without a case. ANA_kUnknown must stay in the list, or this call would
    // go on calling itself.
    return _getEventNameWithEventType(ANA_kUnknown);
}

void VornGoogleAnalytics::addOtherEventInfoAndSend(ANA_LOG_EVENT_TYPE type, Properties& properties) {
    addOtherEventInfoAndSend(_getEventNameWithEventType(type), type, properties, true);
}

void VornGoogleAnalytics::addOtherEventInfoAndSend(Text name, ANA_LOG_EVENT_TYPE type, Properties& properties,
                                                   bool checksSwitch) {
    // Dropped events leave before the count is raised, so they use up no number.
    if (_isBlacklisted || (checksSwitch && !VornSdkEventConfig::isSendEvent(name))) return;
    increase(_eventCount);
    // Stored with each event, so the numbering goes on from here after a restart.
    settings().set(EventCountKey, _eventCount);
    settings().set(AdEventCountKey, _adEventCount);

    // Pruning must come before the base properties are added. With an empty "base_properties" all
    // of them are added, and pruning afterwards would remove those that the event's own list
    // doesn't name.
    VornSdkEventConfig::checkBaseEventProperties(name, properties);
    VornSdkEventConfig::addBaseEventProperties(properties, _eventCount);
    // Only the host is skipped for a custom event while logging is open; the log below gets each
    // event that comes this far.
    if (type != ANA_kCustomEvent || !vornlog::isLoggingOpen())
        HollixPlatform::SendGoogleAnalyticsEventLog(name, json::Value(properties).toText());
    vornlog::sendFirebaseEvent(name, type, properties);
}

}  // namespace vornAnalytics
