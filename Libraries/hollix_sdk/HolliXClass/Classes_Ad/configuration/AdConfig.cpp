#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"

#include <algorithm>
#include <filesystem>

#include "base/Texts.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/AdSource/AdSourceUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/config/VornGoogleRemoteConfig.h"
#include "hollix_sdk/HolliXClass/entry/HollixSdk.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"

namespace ad {

using engine::Settings;
using vorngoogle::VornGoogleRemoteConfig;

namespace {

constexpr char PlainKey[] = "file_path";

/// By `adsource::ChannelPlatform`.
constexpr const char* ChannelNames[] = {"facebook",     "google", "push",   "unity",    "ironsource",
                                        "chartboost",   "vungle", "tapjoy", "applovin", "mintegral",
                                        "apple_search", "tiktok", "other",  "unknown"};

const HollixAppConfig& appConfig() {
    return *HollixAppConfig::getInstance();
}

const char* keyForMemory(int megabytes) {
    if (megabytes < 1 || megabytes > 2000) return PlainKey;
    return megabytes <= 1500 ? "file_path_no_ads" : "file_path_low_memory";
}

std::string keyForChannel() {
    const auto channel = size_t(adsource::AdSourceUtils::getInstance()->getChannelPlatform());
    return channel < std::size(ChannelNames) ? std::string("file_path_") + ChannelNames[channel] : PlainKey;
}

/// Whether a name from outside stays within the search paths.
bool isContained(const std::filesystem::path& name) {
    return !name.empty() && !name.is_absolute() && std::find(name.begin(), name.end(), "..") == name.end() &&
           name.native().find('\0') == std::string::npos;
}

}  // namespace

void AdConfig::initAdConfig() {
    _checkAdmobBidUseSpecialBind();
    reloadAdConfig();
    VornGoogleRemoteConfig::getInstance()->registeFetchCallBack(_fetchFinished);
}

void AdConfig::reloadAdConfig() {
    _loadMediationType();
    _loadAdStrategy();
}

void AdConfig::checkAdConfigPackageName(Text package, Text fileName) {
    const std::string own = HollixPlatform::getPackageName();
    HXASSERT(own == package,
             base::format("包名不匹配(%s) 期待：%s 得到：%s", fileName.c_str(), own.c_str(), package.c_str()),
             AssertDialog);
}

// ---- Draws

void AdConfig::_checkAdmobBidUseSpecialBind() {
    const int draw = HollixTool::getABTestRandomInt("Vorn_Ad_Admob_Bid_Special_Bind", 1, 100);
    if (appConfig().getBindSpecialWaterfallRatio() >= draw) _useSpecialBind = true;
}

void AdConfig::_checkIsStaticForever() {
    _isStaticForever = HollixTool::getABTestRandomInt("Vorn_Ad_Static_forever", 1, 20) == 1;
    if (!_isStaticForever) return;
    _isDynamic = false;
    _adFileName = "ad.json";
    _nowAdStrategyStr = "static_forever";
}

// ---- The file

void AdConfig::_loadMediationType() {
    if (_isStaticForever || _loadMediationTypeFromRemoteConfig(_mediation, _isDynamic, _adFileName)) return;
    _loadMediationTypeFromAppConfig(_mediation, _isDynamic, _adFileName);
}

bool AdConfig::_loadMediationTypeFromRemoteConfig(std::string& mediation, bool& isDynamic, std::string& file) {
    json::Value groups;
    VornGoogleRemoteConfig::getJson("MediationType", groups);
    const json::Value& entry = groups[std::to_string(HollixSdk::getInstance()->_adTestGroup)];
    if (!entry.has("mediation") || !entry.has(PlainKey) || !entry.has("use_dy_pricing")) return false;
    if (!isContained(entry[PlainKey].asText())) {
        logMistake("The remote configuration names a file that won't be read: " + entry[PlainKey].toText());
        return false;
    }
    mediation = entry["mediation"].asText();
    file = entry[PlainKey].asText();
    isDynamic = entry["use_dy_pricing"].asBool();
    return true;
}

bool AdConfig::_loadMediationTypeFromAppConfig(std::string& mediation, bool& isDynamic, std::string& file) {
    const int group = HollixSdk::getInstance()->_adTestGroup;
    const bool isTested =
        appConfig().isSectionOpenBool("ab_test", "open") && appConfig().getAdTestGroup().contains(group);
    const std::string section = isTested ? "ab_test_" + std::to_string(group) : "ad_init";
    return _loadMediationTypeFromAppConfigInSection(section, mediation, isDynamic, file);
}

bool AdConfig::_loadMediationTypeFromAppConfigInSection(Text section, std::string& mediation, bool& isDynamic,
                                                        std::string& file) {
    isDynamic = appConfig().getConfigBoolValue(section, "use_dy_pricing", isDynamic);
    std::string name = appConfig().getConfigStringValue(section, keyForMemory(HollixPlatform::getTotalMemory()));
    if (name.empty()) name = appConfig().getConfigStringValue(section, PlainKey, file);
    mediation = file = appConfig().getConfigStringValue(section, keyForChannel(), name);
    return true;
}

// ---- The algorithm

void AdConfig::_loadAdStrategy() {
    if (_isStaticForever) return;
    _dyPricingAlgorithm = _readAdPreloadAlgorithm();
    _dyPricingAlgoRunType = _readAdPreloadAlgorithmRuntype();
    _setAlgrithmString();
}

int AdConfig::_readAdPreloadAlgorithm() {
    int algorithm = Settings::get().getInt(AlgorithmKey, AdStrategyRC);
    if (algorithm == AdStrategyRC && !StrategyConfigUtils::getInstance()->isAlgoRCAvailable()) algorithm = AdStrategyDC;
    Settings::get().set(AlgorithmKey, algorithm);
    return algorithm;
}

int AdConfig::_readAdPreloadAlgorithmRuntype() {
    if (Settings::get().getInt(RunTypeKey) == 0) Settings::get().set(RunTypeKey, HollixTool::randomInt(2, 3));
    return Settings::get().getInt(RunTypeKey);
}

void AdConfig::_setAlgrithmString() {
    const char* algorithm = _dyPricingAlgorithm == AdStrategyRC ? "rc" : "dc";
    _nowAdStrategyStr = _isDynamic ? base::format("dynamic_%s_%d", algorithm, _dyPricingAlgoRunType) : "static";
}

}  // namespace ad
