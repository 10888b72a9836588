// The start of `AdWorthEventDataUtils`, its counters, and the tables that the rules name.

#include "base/Texts.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/AdWorthEventDataUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/events/Mistakes.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad::event {

using namespace worth;

namespace {

// These keys carry the counters and flags from one launch to the next, so renaming one loses what
// players have stored.
constexpr char ShouldShowKey[] = "adwedu_inter_ad_should_show_count";
constexpr char NetShouldShowKey[] = "adwedu_inter_ad_net_should_show_count";
constexpr char ShowKey[] = "adwedu_inter_ad_show_count";
constexpr char AverageKey[] = "adwedu_pre_20_inter_avg_ecpm";
constexpr char Level1Key[] = "ud_key_adShowInter_total5";
constexpr char Level2Key[] = "ud_key_adShowInter_totalx3";
constexpr char Level3Key[] = "ud_key_adShowInter_totalx8";
constexpr char PurchaseKey[] = "AdWorthEventDataUtils_Purchase_increase_value";

const AdWorthStatistic& units() {
    return *AdWorthStatistic::getInstance();
}

// Each ad format has its own entry: 1 gives "max_ad_request_ecpm_1".
std::string requestKey(int format) {
    return base::format("max_ad_request_ecpm_%d", format);
}

// Memory and settings change together, so the flag is still up when _initCountAdshowNumForEvent
// reads it at the next launch.
void raise(bool& flag, const char* key) {
    flag = true;
    settings().set(key, 1);
}

// The report doesn't end the lookup: valueOf still supplies what is returned for an unknown name.
// The deduced return type lets both kinds of table use this.
auto tableNamed(const auto& tables, const std::string& name, const char* complaint) {
    if (!tables.contains(name)) report(complaint, name);
    return valueOf(tables, name);
}

}  // namespace

AdWorthEventDataUtils* AdWorthEventDataUtils::getInstance() {
    static AdWorthEventDataUtils* instance = nullptr;
    // The pointer is set before init runs. A call to getInstance from within init then gets this
    // same object, instead of creating another and recursing without end.
    if (!instance) (instance = new AdWorthEventDataUtils)->init();
    return instance;
}

// Loads what is stored, and must run before the counters are used. The order matters in places:
// updateCommonValue writes videoShowNum, so the reset to 0 has to follow it.
void AdWorthEventDataUtils::init() {
    todayLogin->onInit();
    updateCommonValue();
    videoShowNum = 0;  // Until the first tick.
    firstDay20MinsRecorded = _getUserDefaultIntValue("isHaveEventRecordForFirstDay20Mins");
    s2sDeviceToken = HollixAppConfig::getInstance()->getGoogleS2SDeviceToken();
    s2sLinkId = HollixAppConfig::getInstance()->getGoogleS2SLinkId();
    _initCountAdshowNumForEvent();
    purchaseIncreaseValue = settings().getFloat(PurchaseKey);
    _copyWorthKeyToNewKeyWorkOnlyOnce(0, 6);
    _initDailyWorthVector();
    _initAdShowInfoMap();
    interAvgEcpmPre20 = settings().getFloat(AverageKey);
    interNetShouldShowCount = _getUserDefaultIntValue(NetShouldShowKey);
    interShouldShowCount = _getUserDefaultIntValue(ShouldShowKey);
    interShowCount = _getUserDefaultIntValue(ShowKey);
}

void AdWorthEventDataUtils::onPause() {
    _saveAdShowInfoMap();
    todayLogin->onPause();
}

int AdWorthEventDataUtils::_getUserDefaultIntValue(Text key, int missing) {
    return settings().getInt(key, missing);
}

// Flushes at once, unlike the other setters here, which leave that to the settings.
void AdWorthEventDataUtils::_setUserDefaultIntValue(Text key, int value) {
    settings().set(key, value);
    settings().flush();
}

// ---- The player

void AdWorthEventDataUtils::updateCommonValue() {
    // The stored total doesn't include the running session, so the time since its start is added.
    // The sum is clamped and can't wrap round.
    totalGameTimeSec = base::addClamped(HollixFile::getInstance()->getGameTotalTimeSec(),
                                        HollixTool::getInstance()->getIntervalTimeForStart("GameTotalTime"));
    hoursSinceFirstLaunch = HollixTool::getIntervalSecForFirstLaunch() / 3600;
    interShowNum = units().adShowExceptHollix(AdShowType::Interstitial);
    bannerShowNum = units().adShow(AdShowType::Banner);
    videoShowNum = units().adShow(AdShowType::Video);
}

void AdWorthEventDataUtils::updatetLastStartLevelTimeStampSeconds() {
    lastLevelTimeSec = HollixTool::getIntervalSecForFirstLaunch();
}

void AdWorthEventDataUtils::updatePurchaseIncreaseValue(float value) {
    // A NaN isn't less than 0, so isfinite is needed to catch it. One such value would spoil the
    // stored sum for good, since every later purchase is added to it.
    if (value < 0 || !std::isfinite(value)) return report("purchase Value is illegal!");
    settings().set(PurchaseKey, purchaseIncreaseValue += value);
}

void AdWorthEventDataUtils::clearPurchaseIncreaseAfterEventSend() {
    // Clears memory and settings together, or the old sum would return at the next launch.
    settings().set(PurchaseKey, purchaseIncreaseValue = 0);
}

// ---- Interstitials

void AdWorthEventDataUtils::interShouldShow() {
    // Counts each occasion for an interstitial, whether or not one is shown. It is the divisor of
    // both rates below.
    increase(interShouldShowCount);
    // The network is checked at the moment of the occasion, so the networking rate is the share of
    // occasions that were online.
    if (HollixPlatform::isNetworkAvailable()) increase(interNetShouldShowCount);
    settings().set(ShouldShowKey, interShouldShowCount);
    settings().set(NetShouldShowKey, interNetShouldShowCount);
}

void AdWorthEventDataUtils::interShow() {
    increase(interShowCount);
    settings().set(ShowKey, interShowCount);
}

float AdWorthEventDataUtils::getInterShowRate() const {
    // -1 tells "no occasion yet" apart from a real rate of 0. With 7 shows in 10 occasions the
    // rate is 0.7.
    return interShouldShowCount > 0 ? float(interShowCount) / float(interShouldShowCount) : -1;
}

float AdWorthEventDataUtils::getUserNetworkingRate() const {
    // Without an occasion this gives 0, not the -1 of getInterShowRate.
    return interShouldShowCount > 0 ? float(interNetShouldShowCount) / float(interShouldShowCount) : 0;
}

void AdWorthEventDataUtils::_updateInterAvgEcpmUSDPre20() {
    const int shows = units().adShow(AdShowType::Interstitial);
    // Below 1 there is nothing to divide by, and above 20 the last average is left as it stands.
    // Until then it is worked out from the totals: a worth of 0.06 over 3 shows gives 0.02.
    if (shows < 1 || shows > 20) return;
    interAvgEcpmPre20 = units().adWorth(AdShowType::Interstitial) / float(shows);
    settings().set(AverageKey, interAvgEcpmPre20);
}

void AdWorthEventDataUtils::_initCountAdshowNumForEvent() {
    worthLevelFlag1 = _getUserDefaultIntValue(Level1Key) > 0;
    worthLevelFlag2 = _getUserDefaultIntValue(Level2Key) > 0;
    worthLevelFlag3 = _getUserDefaultIntValue(Level3Key) > 0;
}

void AdWorthEventDataUtils::countAdshowNumForEvent() {
    // The first flag means that the check has been made, so the rest runs once, at a count of
    // exactly 19.
    if (worthLevelFlag1 || units().adShowExceptHollix(AdShowType::Interstitial) != 19) return;
    raise(worthLevelFlag1, Level1Key);
    const int high = units().adInterstitialShowNum(AdWorthLevel::High);
    // 12 high shows raise both of the other flags. 6 high and 5 middle ones make 11 together and
    // raise only the second.
    if (high >= 10) raise(worthLevelFlag3, Level3Key);
    if (high + units().adInterstitialShowNum(AdWorthLevel::Middle) >= 10) raise(worthLevelFlag2, Level2Key);
}

float AdWorthEventDataUtils::getMaxAdRequestEcpm(int format) {
    return settings().getFloat(requestKey(format));
}

void AdWorthEventDataUtils::setMaxAdRequestEcpm(int format, float ecpm) {
    // Only a higher value is written, so the entry stays the maximum over all launches.
    if (ecpm > getMaxAdRequestEcpm(format)) settings().set(requestKey(format), ecpm);
}

// ---- Tables by day

void AdWorthEventDataUtils::addSpecificDayMinPlayMinutesConfigs(Text name, const std::map<int, int>& table) {
    // A table that comes later under the same name replaces the earlier one.
    specificDayMinPlayMinutesConfigs[name] = table;
}

void AdWorthEventDataUtils::addPlayTimeRatioOfDay1Configs(Text name, const std::map<int, float>& table) {
    playTimeRatioOfDay1Configs[name] = table;
}

std::map<int, int> AdWorthEventDataUtils::getSpecificDayMinPlayMinutesConfig(Text name) const {
    // The caller gets a copy, so changing it leaves the stored table as it is.
    return tableNamed(specificDayMinPlayMinutesConfigs, name, "不存在的 specificDayMinPlayMinutes key!");
}

std::map<int, float> AdWorthEventDataUtils::getPlayTimeRatioOfDay1Config(Text name) const {
    return tableNamed(playTimeRatioOfDay1Configs, name, "不存在的 playTimeRatioOfDay1 key!");
}

}  // namespace ad::event
