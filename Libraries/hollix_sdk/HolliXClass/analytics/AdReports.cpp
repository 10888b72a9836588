// The hub's reports of ads, the maker's own among them.

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdFlowLogHandle.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdType.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/analytics/VornGoogleAnalytics.h"
#include "hollix_sdk/HolliXClass/statistics/tables/HollixAdStatistics.h"
#include "hollix_sdk/HolliXClass/statistics/tools/Common.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"

namespace vornAnalytics {

// ---- Shows

void VornGoogleAnalytics::onAdShouldShow(ANA_AD_TYPE format, Text timing, int level) {
    send(ANA_kAdShouldShow, {{"ad_type", int(format)}, {"timing", timing}, {"level", level}});
}

void VornGoogleAnalytics::onInternetOKShouldShowAd(Text placement) {
    send(ANA_kAdShouldShowNetOk, {{"ad_id", placement}});
}

std::string VornGoogleAnalytics::getAdTypeName(ad::AdType type) const {
    if (type == ad::AdType::AdType_Video_Facebook_Bid) return "AdType_Video_Facebook";
    if (type == ad::AdType::AdType_AppOpenAds_Admob) return "";
    for (const auto& [name, named] : ad::kStringAdTypeMap)
        if (named == type) return name;
    return "";
}

void VornGoogleAnalytics::onAdShow(Text adId, float price, ad::AdType type, Text platform, Text timing,
                                   Text networkInfo) {
    Properties properties{
        {"ad_id", adId},
        {"ecpm", hollix::statistics::thousandths(price)},
        {"ad_type", int(type)},
        {"ad_platform", platform},
        {"timing", timing},
        {"network_info", networkInfo},
        {"ad_show_days", std::to_string(HollixAdStatistics::getInstance()->queryAdShowDays())},
    };
    hollix::statistics::increase(_adEventCount);
    _makeAdFlowInfo(ad::getAdShowTypeByAdType(type), properties, true);
    send(ANA_kAdShow, std::move(properties));
}

void VornGoogleAnalytics::onAdShowFailed(ad::AdShowType showType, Text reason) {
    Properties properties{{"ad_show_type", ad::getAdshowTypeString(showType)},
                          {"fail_type", reason},
                          {"session_changed", bool(ad::StrategyConfigUtils::_isNewSession)}};
    _makeRequestIdxInfo(showType, properties);
    _makeAdFlowInfo(showType, properties, false);
    _onVornANACustomEvent("AdShowFail", std::move(properties));
}

void VornGoogleAnalytics::_makeAdFlowInfo(ad::AdShowType showType, Properties& properties, bool clears) {
    constexpr int AllChunks = 6;
    ad::AdFlowLogHandle::share(showType)->getAdFlowInfo(properties, AllChunks, clears);
}

void VornGoogleAnalytics::_makeRequestIdxInfo(ad::AdShowType showType, Properties& properties) {
    auto* preloader = ad::AdPreloader::shared(showType);
    properties["other_idx"] =
        preloader ? preloader->getOtherIdx() : "__" + std::to_string(ad::StrategyConfigUtils::_sessionNum);
}

void VornGoogleAnalytics::onAdClicked(Text adId) {
    send(ANA_kAdClick, {{"ad_id", adId}});
}

void VornGoogleAnalytics::onBannerShowOrRefresh(Text adId, float price, int showingTime, int oldTime, int nowTime) {
    send(ANA_kOnBannerShowOrRefresh, {{"ad_id", adId},
                                      {"ecpm", hollix::statistics::finiteOrZero(price)},
                                      {"showing_time", showingTime},
                                      {"showing_oldtime", oldTime},
                                      {"showing_nowtime", nowTime}});
}

// ---- Requests and bids

void VornGoogleAnalytics::onAdRequestEnd(const Texts& request) {
    Properties properties(request.begin(), request.end());
    properties["country"] = ad::AdWorthUtils::getInstance()->getUserCountry();
    send(ANA_kVornAdRequestEnd, std::move(properties));
}

void VornGoogleAnalytics::onGoogbigRequest(Properties& properties) {
    addOtherEventInfoAndSend(ANA_kGBidVornServerRequest, properties);
}

void VornGoogleAnalytics::onGoogbigResponse(Properties& properties) {
    addOtherEventInfoAndSend(ANA_kGBidVornServerResponse, properties);
}

void VornGoogleAnalytics::onFacebookBannerBid(int oldTime, int lastLevelTime) {
    send(ANA_kOnFacebookBannerBid, {{"old_time", oldTime}, {"last_lvl_time", lastLevelTime}});
}

// ---- The maker's own ads

void VornGoogleAnalytics::onGetInternalAdConfig(Text type, Text adId) {
    send(ANA_kInternalAdConfig, {{"type", string2Int(type)}, {"ad_id", adId}});
}

void VornGoogleAnalytics::onDownloadInternalAd(Text type, Text adId) {
    send(ANA_kInternalAdDownload, {{"type", string2Int(type)}, {"ad_id", adId}});
}

void VornGoogleAnalytics::onMapInternalAdShow(Text adId) {
    send(ANA_kMapIconShow, {{"ad_id", adId}});
}

void VornGoogleAnalytics::onLevelOverInternalAdTableShow(Text adId) {
    send(ANA_kLevelOverIconTableShow, {{"ad_id", adId}});
}

void VornGoogleAnalytics::onInternalAdInterstitialShow(Text type, Text adId, int result) {
    send(ANA_kInternalAdInterstitialShow, {{"type", string2Int(type)}, {"ad_id", adId}, {"result", result}});
}

}  // namespace vornAnalytics
