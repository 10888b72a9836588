// How `AdUtils` starts: its gates, and the top of the ad file.

#include <algorithm>

#include "engine/scheduler/Scheduler.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/bridge/AdPlatformUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/server_bids/AdServerBidPreloader.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/config/HollixServerConfig.h"
#include "hollix_sdk/HolliXClass/player/HollixFile.h"
#include "hollix_sdk/HolliXClass/statistics/tools/GTTools.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

namespace {

constexpr char MinimumVersion[] = "10.0.0";
/// How long a new player's start waits for remote configuration, where floor prices depend on it.
constexpr float FetchSeconds = 15;

/// In the order of `AdUtils::PreloaderType`.
constexpr std::string_view PreloaderNames[] = {"serial", "parallel", "parallel_and_auction_by_admob"};

}  // namespace

// Can be called again and again: until consent and "app.txt" allow a start it changes nothing, and
// after the first start it returns at once.
void AdUtils::initWithGDPRSkip(bool skip) {
    if (_initStarted || !(_gdprPassed || skip) || !HollixAppConfig::getInstance()->isUseAdSdk()) return;
    // Set before the possible wait, so that another init() during those 15 seconds can't start a
    // second time.
    _initStarted = true;
    AdGlobalData::getInstance()->onGameLaunch();
    if (HollixFile::getInstance()->isFirstLaunchGame() && AdConfig::_isDynamic) return _delayInit(FetchSeconds);
    initAdUitls();
}

void AdUtils::_delayInit(float seconds) {
    // Runs under this object, so the destructor's unscheduleAll() cancels a start that is still
    // waiting.
    engine::Scheduler::get().scheduleOnce([this](float) { initAdUitls(); }, this, "adutils_wait_for_fetch", seconds);
}

// The order matters: configuration is reloaded before it is read, networks are set up before the
// formats, and _initialized comes last because the other methods take it to mean that all of this
// is done.
void AdUtils::initAdUitls() {
    AdConfig::reloadAdConfig();
    HollixServerConfig::getInstance()->reloadConfig();
    AdWorthUtils::getInstance()->refreshOnAdStrategyChanged();

    const json::Value config = HollixServerConfig::getInstance()->getJsonServerConfig();
    HXASSERT(compareWithMinVersion(config["version"].asText(), MinimumVersion), "ad.json 配置文件version低于最低版本号",
             AssertDialog);
    HXASSERT(!config.isNull(), "广告配置为空", AssertDialog);
    // Opened before the formats are set up and its cache dropped after them, so the floor prices'
    // file is at hand while they are.
    if (AdConfig::_isDynamic) StrategyConfigUtils::getInstance()->initConfigFile();

    const json::Value& ad = config["ad"];
    _initPlatformAppId(require(ad, "platform_ids", "没有platform配置").asList());
    // Must come before the banners, which are given the refresh interval read here.
    _readGlobalConfig(require(ad, "global", "没有全局配置信息"));
    _bannerUtils->init(require(ad, "banners", "没有Banner配置"), _bannerRefreshInterval);
    _interstitialUtils->init(require(ad, "interstitials", "没有插屏配置"));
    _videoUtils->init(require(ad, "videos", "没有奖励视频配置"));

    AdServerBidPreloader::getInstance()->startRequest();
    if (AdConfig::_isDynamic) StrategyConfigUtils::getInstance()->dropConfigCache();
    _initialized = true;
}

void AdUtils::_initPlatformAppId(const json::List& entries) {
    for (const json::Value& entry : entries) {
        // An entry without a network code can't be matched to an adapter and is passed over.
        if (!entry.has("p")) continue;
        const int platform = entry["p"].asInt();
        const std::string& appId = entry["aid"].asText();
        if (entry.has("extra"))
            AdPlatformUtils::initPlatformAdapters(platform, appId, entry["extra"].asText());
        else
            AdPlatformUtils::initPlatformAdapters(platform, appId);
        // The code is taken from an ad type rather than written out, so it follows
        // getAdPlatform(). The id is kept because AdConfig holds it for other users.
        if (platform == getAdPlatform(AdType::AdType_Banner_Facebook_Bid)) AdConfig::_facebookAppId = appId;
    }
}

void AdUtils::_readGlobalConfig(const json::Value& global) {
    // A missing block was already asked for by the caller, so its keys are asked for only when the
    // block is there.
    if (!global.isNull()) {
        require(global, "showGap", "没有插屏展示间隔配置");
        require(global, "bci", "没有banner刷新间隔配置");
    }
    // An absent key leaves the field at its default, such as 5 for the gap between interstitials.
    const auto take = [&](const char* key, int& field) {
        if (global.has(key)) field = global[key].asInt();
    };
    take("showGap", _showGap);
    take("bci", _bannerRefreshInterval);
    take("adAnyBlockGap", _adAnyBlockGap);
    take("request_time_out", _requestTimeOut);
    // An interval of 0 or less falls back to 50 seconds; 1 is the smallest kept.
    if (_bannerRefreshInterval < 1) _bannerRefreshInterval = DefaultRefreshSeconds;

    if (!global.has("preload_type")) return;
    const auto* named = std::ranges::find(PreloaderNames, global["preload_type"].asText());
    if (named == std::end(PreloaderNames)) return logMistake("不存在的preload_type");
    // The position in the list is the enum's value: "serial" gives 0, "parallel" 1. An unknown
    // name has returned above and leaves Parallel in force.
    _adPreloaderType = int(named - PreloaderNames);
}

// The first component that differs decides. Against "10.0.0", "10.2.1" passes at 2 over 0 and
// "9.9" fails at 9 under 10.
bool AdUtils::compareWithMinVersion(const std::string& version, const std::string& minimum) {
    const std::vector<std::string> given = split1(version, "."), least = split1(minimum, ".");
    for (size_t i = 0; i < given.size(); ++i) {
        // Components are compared as numbers, so 10 is above 9. Those the minimum lacks count as
        // 0.
        const int has = string2Int(given[i]), needs = i < least.size() ? string2Int(least[i]) : 0;
        if (has != needs) return has > needs;
    }
    // All given components were equal. A shorter version passes too: "10" reaches "10.2", as its
    // missing parts aren't compared.
    return true;
}

}  // namespace ad
