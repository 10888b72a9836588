// What `AdSourceUtils` asks of the maker's gateways, and tells them.

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourcePlatformUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/AdSource/Records.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/conversions/UnityEventManager.h"
#include "hollix_sdk/HolliXClass/player/HollixUserData.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GameToolNet.h"
#include "vorn_utils/QCore/texts/UrlEncodeHelper.h"

namespace adsource {

namespace {

constexpr int Retries = 3;
/// An answer is a channel and a sub-channel; in the long form a creative, a country and a price; then three ids and the
/// time of the install.
constexpr size_t ShortAnswer = 6, LongAnswer = 9;

void send(ADSOURCE_NET_TYPE request, NET_ACT action, json::Object record, const GameToolNet::Callback& callback) {
    states().onNetStateChanged(request, ADSOURCE_NET_STATE_SENDING);
    const std::string text = UrlEncodeHelper::url_encode(json::Value(std::move(record)).toText(json::Spacing::Blanks));
    GameToolNet::getInstance()->sendHttp(action, "&data=[" + text + "]&test=1", callback, Retries);
}

/// Ends a request that has failed, and answers whether it has.
bool endIfFailed(ADSOURCE_NET_TYPE request, const std::string& answer) {
    if (json::parse(answer)["status"].asNumber() == 1) return false;
    if (answer != GameToolNet::NetworkFail)
        base::log::warning("attribution", "A gateway hasn't taken request %d.", request);
    states().onNetStateChanged(request, ADSOURCE_NET_STATE_FAILED);
    return true;
}

json::List reportOf(const AdSource& best, int serverDate, const std::string& advertisingId) {
    json::List items{serverDate, HollixUserData::getRandomUUID(), advertisingId};
    const auto add = [&](const AdSource& source, bool withChannel) {
        if (withChannel) items.emplace_back(source.channel);
        items.insert(items.end(), {source.subChannelFrom, source.subChannelCreative, source.country, source.price});
    };
    add(best, true);
    items.insert(items.end(), 4, "");
    for (const auto kind :
         {kFromFacebookApi, kFromServerToServer, kFromGoogleReferrerBroadcast, kFromGoogleReferrerApi})
        add(*data().getSource(kind), kind == kFromServerToServer);
    items.emplace_back("");
    return items;
}

}  // namespace

// ---- Which campaign was it?

void AdSourceUtils::callS2SApi() {
    if (data().isSourceRequestFinished(kFromServerToServer) || !states().isNetNeedSend(ADSOURCE_NET_S2S)) return;
    const std::string id = readAdvertisingId(GatewayIdKey);
    if (id.empty()) return;
    vornAnalytics::VornGoogleAnalytics::getInstance()->onGotUserIDFA(id);
    UnityEventManager::trace("adsourceS2S_RequestStart_");
    data().addAndSaveLog("callS2SApi_start");
    send(ADSOURCE_NET_S2S, NET_ACT_CONVERSION,
         {{"ia", id}, {"pn", HollixPlatform::getPackageName()}, {"ud", HollixUserData::getRandomUUID()}},
         [this](Text answer) { takeS2SAnswer(answer); });
}

void AdSourceUtils::takeS2SAnswer(Text answer) {
    if (endIfFailed(ADSOURCE_NET_S2S, answer)) return UnityEventManager::trace("adsourceS2S_Response_Error_");
    const json::List items = json::parse(answer)["data"].asList();
    if (items.size() != ShortAnswer && items.size() != LongAnswer) {
        // The request stays under way, so this launch doesn't ask again.
        base::log::warning("attribution", "The gateway has answered with %zu items.", items.size());
        return UnityEventManager::trace("adsourceS2S_Response_JsonLenError_");
    }
    const bool isLong = items.size() == LongAnswer;
    const auto item = [&](size_t index) { return items[index].asText(); };
    const auto detail = [&](size_t index) { return isLong ? item(index) : ""; };
    const size_t ids = items.size() - 4;

    if (!item(0).empty()) {
        const auto source = base::make<AdSource>();
        const auto price = float(base::leadingNumber(detail(4)));
        source->init(kFromServerToServer, item(0), item(1), detail(2), detail(3), price, item(ids), "");
        receiveAdSource("s2s", source.get());
    }
    UnityEventManager& events = *UnityEventManager::GetUnityEventManager();
    engine::Settings::get().set(UnityEventManager::InstallTimeKey, string2Int(item(ids + 3)));
    events.SaveActData(item(ids), item(ids + 1), item(ids + 2));
    events.trace(isLong ? "adsourceS2S_Response_OKSaveID9_" : "adsourceS2S_Response_OKSaveID6_");
    events.SendSessionEventByAuto();

    data().addAndSaveLog("callS2SApi_finish", answer);
    data().setSourceReuestFinished(kFromServerToServer);
    states().onNetStateChanged(ADSOURCE_NET_S2S, ADSOURCE_NET_STATE_DONE);
}

// ---- That answer has lost

void AdSourceUtils::ignoreS2SUser() {
    if (data().isIgnoreS2SRequestSent() || !states().isNetNeedSend(ADSOURCE_NET_IGNORE_S2S)) return;
    if (_maxPrioritySource->getPriority() <= AdSource::getPriorityByFromType(kFromServerToServer)) return;
    const std::string channel = data().getSource(kFromServerToServer)->channel, id = readAdvertisingId(GatewayIdKey);
    if (channel.empty() || id.empty()) return;
    data().addAndSaveLog("ignoreS2SUser_start");
    send(ADSOURCE_NET_IGNORE_S2S, NET_ACT_CONVERSION_IGNORED,
         {{"cn", channel}, {"ia", id}, {"pn", HollixPlatform::getPackageName()}}, [](Text answer) {
             data().addAndSaveLog("ignoreS2SUser_finish", answer);
             if (endIfFailed(ADSOURCE_NET_IGNORE_S2S, answer)) return;
             data().onIgnoreS2SRequestSent();
             states().onNetStateChanged(ADSOURCE_NET_IGNORE_S2S, ADSOURCE_NET_STATE_DONE);
         });
}

// ---- The report

void AdSourceUtils::sendLogs() {
    if (data().isLogSynched()) return;
    if (!states().isNetNeedSend(ADSOURCE_NET_SEND_LOG)) {
        _isLogSendPending = true;
        return;
    }
    const std::string id = readAdvertisingId(RealIdKey);
    if (id.empty()) return;
    const int serverDate = HollixPlatform::getLongForKey("ReturnServerLoginDate2", 0);
    if (serverDate == 0) return AdSourcePlatformUtils::requestServerDate();
    send(ADSOURCE_NET_SEND_LOG, NET_ACT_ATTRIBUTION_LOG,
         {{"i", reportOf(*_maxPrioritySource, serverDate, id)}, {"p", HollixPlatform::getPackageName()}},
         [this](Text answer) { takeReportAnswer(answer); });
}

void AdSourceUtils::takeReportAnswer(Text answer) {
    if (endIfFailed(ADSOURCE_NET_SEND_LOG, answer)) return;
    states().onNetStateChanged(ADSOURCE_NET_SEND_LOG, ADSOURCE_NET_STATE_DONE);
    if (!std::exchange(_isLogSendPending, false)) data().setLogSynched(true);
}

}  // namespace adsource
