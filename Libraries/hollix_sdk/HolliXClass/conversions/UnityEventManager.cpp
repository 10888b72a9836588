/*
 * Stores sessions and ad revenue under their time in seconds, and drops a record once the network
 * has accepted it. Both kinds take one path: makeEvent fills the common fields, maySend checks,
 * formatUrl builds the address, and the callback of send clears up. The time also marks an event
 * as under way, so it isn't sent twice at once. Shown ads first add to a stored sum; a scheduled
 * job turns that sum into a record and sends the oldest record, one at a time.
 */
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Log.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/analytics/WebPage.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/conversions/Query.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "net/HttpClient.h"

using hollix::queryOf;
using hollix::statistics::settings;

namespace {

// Values are stored under these exact strings, so changing a letter, even in "GameRid" or "Ecmp",
// would lose what an installed app has saved.
constexpr char CampaignKey[] = "UnityEventsSaveKey_CampaignId", GamerKey[] = "UnityEventsSaveKey_GameRid",
               GameKey[] = "UnityEventsSaveKey_GameId", SumKey[] = "UnityEventsSaveKey_AdRevenueEcmpCount",
               WindowKey[] = "UnityEventsSaveKey_AdRevenueOldTime";
constexpr char RevenueJob[] = "UnityEventManager_ScheduleCountTimeForAdRevenueEvent";
constexpr int SecondsPerTick = 3, SecondsPerWindow = 300;

/// How the trace calls the two kinds of event.
constexpr char Session[] = "SendSessionEvent", Revenue[] = "SendAdRevenueEvent";

/// What both kinds say; nothing without an advertising id.
template <class Event>
std::optional<Event> makeEvent(const std::string& kind, int64_t time) {
    // Works for both event types because they share these field names. The type's own fields, such
    // as value and currency, are left for the caller to fill.
    Event event;
    event.adId = IDFATool::getInstance()->getIDFAForUnity();
    if (event.adId.empty()) {
        UnityEventManager::trace(kind + "_ParaIDFAError_");
        return std::nullopt;
    }
    event.trackingEnabled = event.wasConversionAttributed = 1;
    event.platform = "android";
    event.storeId = HollixPlatform::getPackageName();
    event.ts = time;
    event.installTs = settings().getInt(UnityEventManager::InstallTimeKey);
    return event;
}

/// The trace names the event's time, and for one that was accepted also what `gain` says.
void send(const std::string& kind, const std::string& url, const std::string& time, const std::string& gain,
          std::function<void(bool isAccepted)> done) {
    net::HttpRequest request;
    request.url = url;
    // The callback runs after this function has returned, so it holds copies of the strings.
    // `sent` is taken now: the trace line then ends with the time of sending, while trace itself
    // puts in the time of the answer.
    request.callback = [=, sent = HollixTool::getCurTimeSec()](const net::HttpResponse& response) {
        // Status 200 alone is no proof: a network's login page may answer with it too. Such a page
        // counts as a refusal, and the event stays stored.
        const bool isPage = hollix::isWebPage(response.body), isAccepted = response.status == 200 && !isPage;
        if (isPage) base::log::warning("conversions", "A web page has answered in place of the ad network.");
        UnityEventManager::trace(response.body + kind + (isAccepted ? "_OK_" : "_Error_"),
                                 "_" + time + (isAccepted ? gain : "") + "_" + to_string_unityonly(sent));
        // Called after a failure as well, since the caller must take the event off its list of
        // those under way or it would never be tried again.
        done(isAccepted);
    };
    net::HttpClient::send(std::move(request));
}

}  // namespace

// The instance is never deleted, so callbacks and the scheduled job may hold a plain pointer to
// it.
UnityEventManager* UnityEventManager::GetUnityEventManager() {
    static auto* instance = new UnityEventManager;
    return instance;
}

UnityEventManager::UnityEventManager()
    : adRevenueOldTime(settings().getInt(WindowKey)),
      adRevenueEcpmCount(settings().getFloat(SumKey)),
      eventsUrl(HollixAppConfig::getInstance()->getHostAddress("conversion_events", "https://") + "/v1/events?"),
      campaignId(settings().getText(CampaignKey)),
      gameRid(settings().getText(GamerKey)),
      gameId(settings().getText(GameKey)) {
    readUnityEventRecordSession();
    readUnityEventRecordAdRevenue();
}

// Each assignment inside the call changes the member and the stored value together. If one of the
// three is empty, maySend refuses until a later call fills it.
void UnityEventManager::SaveActData(Text campaign, Text gamer, Text game) {
    settings().set(CampaignKey, campaignId = campaign);
    settings().set(GamerKey, gameRid = gamer);
    settings().set(GameKey, gameId = game);
}

void UnityEventManager::trace(Text step, Text more) {
    UnityS2SSendLog(step + HollixUserData::getRandomUUID() + "_" + std::to_string(HollixTool::getCurTimeSec()) + more);
}

// The event is only tested for null, so a void pointer serves both types. When ids and event are
// both missing, the trace names the ids.
bool UnityEventManager::maySend(Text kind, const void* event) const {
    trace(kind + "_Start_");
    const bool hasIds = !campaignId.empty() && !gameRid.empty() && !gameId.empty();
    if (!hasIds || !event) trace(kind + (hasIds ? "_ParaEventError_" : "_ParaIDError_"));
    return hasIds && event;
}

// As a template defined here, this can be used only from this source file.
std::string UnityEventManager::formatUrl(const auto& event, Text ownParameters) const {
    // The address already ends in "?", so the first parameter follows without a separator.
    std::string url = eventsUrl;
    if (!event.adId.empty()) url += queryOf({{event.platform == "android" ? "aid" : "ifa", event.adId}}) + "&";
    url += queryOf({{"tracking_enabled", to_string_unityonly(event.trackingEnabled)},
                    {"campaign_id", campaignId},
                    {"game_id", gameId},
                    {"platform", event.platform},
                    {"store_id", event.storeId}});
    // These are added as they are, so the caller has to encode them first.
    url += "&" + ownParameters + "&";
    return url + queryOf({{"ts", to_string_unityonly(event.ts)},
                          {"install_ts", to_string_unityonly(event.installTs)},
                          {"was_conversion_attributed", to_string_unityonly(event.wasConversionAttributed)},
                          {"gamer_id", gameRid}});
}

// ---- Sessions

void UnityEventManager::SendSessionEventByAuto() {
    const auto event = makeEvent<SessionEvent_st>(Session, HollixTool::getCurTimeSec());
    if (!event) return;
    // Recorded before sending, so a failed request leaves something for scanUnityEventLogSend to
    // repeat.
    setNewEventRecordSession(to_string_unityonly(event->ts));
    SendSessionEvent(&*event);
}

void UnityEventManager::scanUnityEventLogSend() {
    for (Text time : sessionRecords) {
        // The record stays until the answer comes, so without this test a second scan would send
        // the same session again.
        if (std::ranges::count(sessionSendingList, time)) continue;
        // The event is rebuilt with its recorded time, so a repeat reports when the session began
        // and not when it was sent again.
        if (const auto event = makeEvent<SessionEvent_st>(Session, string2Int(time))) SendSessionEvent(&*event);
    }
}

void UnityEventManager::SendSessionEvent(const SessionEvent_st* event) {
    if (!maySend(Session, event)) return;
    const std::string time = to_string_unityonly(event->ts);
    // Marked only after maySend has agreed: a refused event gets no callback that could remove the
    // mark.
    sessionSendingList.push_back(time);
    // The event may be a local of the caller. The URL and the time are therefore taken from it
    // now, and the callback keeps only the time.
    send(Session, FormatSessionUrl(event), time, "", [this, time](bool isAccepted) {
        if (isAccepted) deleteRecordAboutSession(time);
        deleteSessionSendingRecord(time);
    });
}

std::string UnityEventManager::FormatSessionUrl(const SessionEvent_st* event) const {
    return formatUrl(*event, "event=session");
}

// ---- Revenue

void UnityEventManager::UnityPurchaseEventCountEcpm(float worth) {
    // One NaN would turn the whole stored sum into NaN, hence the filter before adding.
    settings().set(SumKey, adRevenueEcpmCount += hollix::statistics::finiteOrZero(worth));
}

void UnityEventManager::scanUnityEventRevenue() {
    UnityEventManager* manager = GetUnityEventManager();
    hollix::statistics::scheduleEvery(SecondsPerTick, manager, RevenueJob, [manager] {
        // Closing comes first, so a window that ends in this tick can be sent in the same tick.
        manager->closeRevenueWindow();
        manager->sendOldestRevenue();
    });
}

void UnityEventManager::closeRevenueWindow() {
    // Without ads the old time stays as it is, so after a long pause the first ad becomes an event
    // at the next tick.
    if (adRevenueEcpmCount <= 0 || !base::clock::isOver(adRevenueOldTime, SecondsPerWindow)) return;
    const int64_t now = HollixTool::getCurTimeSec();
    // The sum holds prices per thousand shown ads: two ads at 2.5 and 1.5 make 4, which is 0.004
    // earned. It has to be read before the sum is cleared below.
    const float revenue = adRevenueEcpmCount / 1000;
    settings().set(WindowKey, adRevenueOldTime = int32_t(now));
    settings().set(SumKey, adRevenueEcpmCount = 0);
    setNewEventRecordAdRevenue(now, revenue);
}

void UnityEventManager::sendOldestRevenue() {
    // Only one revenue event is under way at a time. After a refusal the next tick tries the same
    // one again, and newer ones wait behind it.
    if (!adRevenueSendingList.empty() || adRevenueRecords.empty()) return;
    // The map is sorted by time, so its first entry is the oldest. The pair is copied and doesn't
    // depend on the record staying.
    const auto [time, revenue] = *adRevenueRecords.begin();
    auto event = makeEvent<PurchaseEvent_st>(Revenue, time);
    if (!event) return;
    event->value = revenue;
    event->currency = "USD";
    SendAdRevenueEvent(&*event);
}

void UnityEventManager::SendAdRevenueEvent(const PurchaseEvent_st* event) {
    if (!maySend(Revenue, event)) return;
    const int64_t time = event->ts;
    adRevenueSendingList.push_back(time);
    const std::string gain = "_" + to_string_unityonly(event->value);
    send(Revenue, FormatAdRevenueUrl(event), to_string_unityonly(time), gain, [this, time](bool isAccepted) {
        if (isAccepted) deleteRecordAboutAdRevenue(time);
        deleteAdRevenueSendingRecord(time);
    });
}

std::string UnityEventManager::FormatAdRevenueUrl(const PurchaseEvent_st* event) const {
    // These are six significant digits, not decimals: 0.0123456789 becomes 0.0123457, and a very
    // small 0.00001 is written as 1e-05.
    const std::string value = to_string_with_precision(event->value, 6);
    return formatUrl(*event, queryOf({{"event", "ad_revenue"}, {"value", value}, {"currency", event->currency}}));
}
