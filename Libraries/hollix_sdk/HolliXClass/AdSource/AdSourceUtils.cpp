#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"

#include "base/Log.h"
#include "engine/files/Settings.h"
#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourcePlatformUtils.h"
#include "hollix_sdk/HolliXClass/AdSource/IDFATool.h"
#include "hollix_sdk/HolliXClass/AdSource/Records.h"
#include "hollix_sdk/HolliXClass/AdSource/Referrers.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthLogSender.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/conversions/GoogleEvents.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/reports/HollixRetained.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace adsource {

namespace {

constexpr int MostConversionReplies = 4;
/// The end of 2024, when the trial with Facebook's players was over.
constexpr int64_t LastSecondOfFacebookTrial = 1735660799;
/// Far beyond what a store hands on. A source goes into events and addresses, which couldn't carry more.
constexpr size_t LongestReferrer = 16 << 10;

HollixAppConfig& config() {
    return *HollixAppConfig::getInstance();
}

bool takesPart() {
    return HollixFile::getInstance()->getFirstVersionCode() >= config().getAdSourceStartAppVersion();
}

/// False when that look-up is answered or under way.
bool begin(AdSourceFromType kind, ADSOURCE_NET_TYPE request) {
    if (data().isSourceRequestFinished(kind) || !states().isNetNeedSend(request)) return false;
    states().onNetStateChanged(request, ADSOURCE_NET_STATE_SENDING);
    return true;
}

void finish(AdSourceFromType kind, ADSOURCE_NET_TYPE request) {
    states().onNetStateChanged(request, ADSOURCE_NET_STATE_DONE);
    data().setSourceReuestFinished(kind);
}

base::RefPtr<AdSource> makeSource(const auto&... fields) {
    auto source = base::make<AdSource>();
    source->init(fields...);
    return source;
}

/// Null for a referrer that is too long.
base::RefPtr<AdSource> sourceOf(AdSourceFromType kind, const std::string& channel, const std::string& referrer) {
    if (referrer.size() > LongestReferrer) {
        base::log::warning("attribution", "A referrer of %zu bytes is left out.", referrer.size());
        return nullptr;
    }
    std::string from, creative, country, campaignId, deepLink;
    float price = 0;
    if (channel == "facebook") parseFacebookApiReferrer(referrer, from, creative, country, price, campaignId, deepLink);
    return makeSource(kind, channel, from, creative, country, price, campaignId, deepLink);
}

}  // namespace

AdSourceUtils* AdSourceUtils::getInstance() {
    static auto* instance = new AdSourceUtils;
    return instance;
}

bool AdSourceUtils::init() {
    _maxPrioritySource = data().getMaxPrioritySource();
    return true;
}

// ---- Asking

void AdSourceUtils::requestAllSource() {
    const int best = data().getMaxPrioritySource()->getPriority();
    const auto couldImprove = [&](AdSourceFromType kind) { return best < AdSource::getPriorityByFromType(kind); };
    if (!takesPart()) return;
    if (begin(kFromFacebookApi, ADSOURCE_NET_FACEBOOK_API)) AdSourcePlatformUtils::callFacebookApi();
    callGoogleS2SAPI();
    callS2SApi();
    if (begin(kFromGoogleReferrerApi, ADSOURCE_NET_GOOGLE_REFERRER_API)) AdSourcePlatformUtils::callGoogleReferrerApi();
    if (couldImprove(kFromGoogleReferrerBroadcast)) AdSourcePlatformUtils::requestGoogleReferrerBroadcast();
    if (couldImprove(kFromFacebookContentProvider)) AdSourcePlatformUtils::callFacebookContentProvider();
}

void AdSourceUtils::callGoogleS2SAPI() {
    if (!config().isRequestGoogleS2S() || _googleS2SCallbackCount >= MostConversionReplies) return;
    if (!states().isNetNeedSend(ADSOURCE_NET_GOOGLE_S2S)) return IDFATool::getInstance()->askAnew();
    if (!begin(kFromGoogleS2SApi, ADSOURCE_NET_GOOGLE_S2S)) return;
    SendFirstOpenEvent(config().getGoogleS2SDeviceToken(), config().getGoogleS2SLinkId(),
                       [](AdMobResponseEvent* response) { getInstance()->googleS2SAPICallback(response); });
}

// ---- Answers

void AdSourceUtils::googleS2SAPICallback(AdMobResponseEvent* response) {
    ++_googleS2SCallbackCount;
    const S2SRESULT_TYPE result = response->GetResultType();
    if (result == S2SRESULT_ATTRIBUTED || result == S2SRESULT_NOT_ATTRIBUTED)
        data().setSourceReuestFinished(kFromGoogleS2SApi);
    if (result == S2SRESULT_ATTRIBUTED) {
        const auto source = makeSource(kFromGoogleS2SApi, response->GetChannel(), response->GetSubchannel(),
                                       response->GetMaterial(), response->GetCountry(), response->GetPrice(), "", "");
        receiveAdSource("google_s2s_api", source.get());
    }
    states().onNetStateChanged(ADSOURCE_NET_GOOGLE_S2S, ADSOURCE_NET_STATE_DONE);
}

void AdSourceUtils::platformCallback_onGoogleReferrerApiGot(Text referrer) {
    finish(kFromGoogleReferrerApi, ADSOURCE_NET_GOOGLE_REFERRER_API);
    const auto source = sourceOf(kFromGoogleReferrerApi, parseGoogleReferrerApi(referrer), referrer);
    receiveAdSource("google_ref_api", source.get());
}

void AdSourceUtils::platformCallback_onGoogleReferrerBroadcastGot(Text referrer) {
    const auto source = sourceOf(kFromGoogleReferrerApi, parseGoogleReferrerBoradcast(referrer), referrer);
    receiveAdSource("broadcast", source.get());
}

void AdSourceUtils::platformCallback_onFacebookApiGot(Text referrer) {
    finish(kFromFacebookApi, ADSOURCE_NET_FACEBOOK_API);
    if (referrer.empty() || referrer == "null") return;
    receiveAdSource("facebook_api", sourceOf(kFromFacebookApi, "facebook", referrer).get());
    if (config().isTestOpen("log_facebook_event_to_firebase", false) &&
        HollixTool::getCurTimeSec() <= LastSecondOfFacebookTrial)
        engine::Settings::get().set("Hollix_awec_is_facebook_user", true);
}

void AdSourceUtils::platformCallback_onFacebookContentProvider(Text campaignId, Text subChannelFrom) {
    const auto source =
        makeSource(kFromFacebookContentProvider, "facebook", subChannelFrom, "", "", 0.f, campaignId, "");
    receiveAdSource("facebook_content_provider", source.get());
}

void AdSourceUtils::platformCallback_adJustCallBack(Text channel, Text subChannelFrom, Text subChannelCreative,
                                                    float price) {
    engine::Scheduler::get().runOnMainThread([=] {
        const auto source = makeSource(kFromAdjust, channel, subChannelFrom, subChannelCreative, "", price, "", "");
        getInstance()->receiveAdSource("adjust_api", source.get());
    });
}

void AdSourceUtils::receiveAdSource(Text tag, AdSource* source) {
    if (!source || !takesPart()) return;
    data().saveAdSource(source);
    ad::AdWorthLogSender::getInstance()->onAdSourceGot(tag, source->channel, source->subChannelFrom,
                                                       source->subChannelCreative, source->country, source->price, "");
    vornAnalytics::VornGoogleAnalytics::getInstance()->onAdSourceGot(
        tag, source->channel, source->subChannelFrom, source->subChannelCreative, source->country, source->price,
        source->campaignId, source->getProcessedFbDeeplink());
    if (_updateMaxPrioritySource(source)) announceKept();

    ignoreS2SUser();
    data().setLogSynched(false);
    if (!states().isNetNeedSend(ADSOURCE_NET_SEND_LOG)) _isLogSendPending = true;
    HollixRetained::getInstance()->resetSendDay();
    HollixRetained::getInstance()->handSendRequest();
}

// ---- The best of them

bool AdSourceUtils::_isNeedUpdateSource(const AdSource* source, const AdSource* kept) {
    return kept->fromType == kFromNone || kept->getPriority() < source->getPriority();
}

bool AdSourceUtils::_updateMaxPrioritySource(AdSource* source) {
    if (!_isNeedUpdateSource(source, _maxPrioritySource.get())) return false;
    keep(source);
    return true;
}

void AdSourceUtils::keep(AdSource* source) {
    _maxPrioritySource = source;
    data().saveMaxPrioritySource(source);
}

void AdSourceUtils::announceKept() const {
    if (const std::string country = getCurrentCountry(); !country.empty())
        ad::AdWorthUtils::getInstance()->refreshOnCountryChanged(country);
    AdSourcePlatformUtils::sendUserRetain();
}

void AdSourceUtils::debugSetAdSource(AdSource* source) {
    keep(source);
    announceKept();
}

void __unitTestAdSource(const AdSource* source, AdSourceFromType kind, const std::string& channel,
                        const std::string& subChannelFrom, const std::string& subChannelCreative,
                        const std::string& country, float price) {
    HXASSERT(source->fromType == kind, "fromType");
    HXASSERT(source->channel == channel, "channel");
    HXASSERT(source->subChannelFrom == subChannelFrom, "subChannelFrom");
    HXASSERT(source->subChannelCreative == subChannelCreative, "subChannelCreative");
    HXASSERT(source->country == country, "country");
    HXASSERT(source->price == price, "price");
}

}  // namespace adsource
