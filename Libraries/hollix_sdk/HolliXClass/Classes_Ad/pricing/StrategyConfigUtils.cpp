/*
 * Keeps what the pricing strategies run on: price floors and algorithm parameters from JSON files,
 * the model version, the highest floor index reached per format, and the session count. The
 * constructor restores the stored numbers, but floors and parameters are there only after
 * `initConfigFile`. Lookups report an unknown platform or a bad index through `mistakes::expect`
 * and go on with a fallback. Version, floor index and session count are written back to the phone.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/StrategyConfigUtils.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "engine/files/Settings.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Player.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/tools/HollixTool.h"
#include "net/Downloader.h"

using engine::Files;
using engine::Settings;

namespace ad {
namespace {

constexpr char StoredSession[] = "ad_strategy_v5_session_num", StoredVersion[] = "hollix_model_version";
constexpr char FallbackPlatform[] = "admob";
constexpr char UnknownPlatform[] = "不存在平台，请检查配置文件";
constexpr int SessionGap = 1800;

// An unknown platform is reported and then served with the entry of "admob".
const json::Value& ofPlatform(const json::Value& platforms, const std::string& platform, const char* complaint) {
    return platforms[mistakes::expect(platforms.has(platform), complaint) ? platform : FallbackPlatform];
}

}  // namespace

StrategyConfigUtils* StrategyConfigUtils::getInstance() {
    static auto* instance = new StrategyConfigUtils;
    return instance;
}

StrategyConfigUtils::StrategyConfigUtils() {
    _init();
}

// Defined here, where `net::Downloader` is a complete type, as its unique pointer needs that to
// delete it.
StrategyConfigUtils::~StrategyConfigUtils() = default;

void StrategyConfigUtils::_init() {
    // Each launch counts as a session. The clamped addition stops at the limit of the type instead
    // of overflowing.
    _sessionNum = base::addClamped(Settings::get().getInt(StoredSession), 1);
    Files::get().addSearchPath(Files::get().getInsyncPath(), true);
    updateModelCurVersion();
    for (const AdShowType showType : {AdShowType::Banner, AdShowType::Interstitial, AdShowType::Video})
        _maxShowTypeOutputFloor[showType] = HollixPlatform::getIntForKey(_getMaxFloorKey(showType), 0);
}

// ---- Reading

std::string StrategyConfigUtils::getConfigPath(Text fileName) const {
    return Files::get().getFullPath(Folder + fileName);
}

bool StrategyConfigUtils::isAlgoRCAvailable() const {
    return std::ranges::all_of(kAlgoRCFiles, [this](const char* name) { return _isFileExist(name); });
}

// The floors are needed by each algorithm. RC builds on the DC parameters as well, so it reads
// both files, while DC reads only its own.
void StrategyConfigUtils::initConfigFile() {
    const int algorithm = AdConfig::_dyPricingAlgorithm;
    _initPriceFloors();
    if (algorithm == AdStrategyDC || algorithm == AdStrategyRC) _initDCParaConfig();
    if (algorithm == AdStrategyRC) _initRCParaConfig();
    // A download may have ended since the start, and its models are the ones that are about to be loaded.
    updateModelCurVersion();
}

void StrategyConfigUtils::dropConfigCache() {
    // The price floors stay. Until `initConfigFile` runs again, the parameter lookups find no
    // format.
    _dcParaMap = _rcParaMap = nullptr;
}

json::Value StrategyConfigUtils::readConfig(Text fileName) const {
    const mistakes::Place place(fileName);
    std::string error;
    const json::Value config = json::parse(Files::get().readText(Folder + fileName), &error);
    mistakes::expect(error.empty(), "something is wrong, please check config");
    return config;
}

void StrategyConfigUtils::_initPriceFloors() {
    const json::Value platforms = readConfig("config_channel_idx.json");
    for (const auto& [platform, floors] : platforms.asObject()) {
        std::vector<float> prices;
        for (const auto& [name, price] : floors.asObject())
            if (price.isNumber()) prices.push_back(float(price.asNumber()));
        // The file's entries are named, not ranked, so sorting is what gives an index its meaning:
        // prices of 3, 0.5 and 1 become 0.5, 1 and 3, and index 0 is the cheapest.
        std::ranges::sort(prices);
        // `emplace` leaves an existing entry alone, so a platform that was read before keeps its
        // floors when this runs again.
        _priceFloorMap.emplace(platform, std::move(prices));
    }
}

void StrategyConfigUtils::_initDCParaConfig() {
    _dcParaMap = readConfig("config_dc.json");
}

void StrategyConfigUtils::_initRCParaConfig() {
    mistakes::expect(_isFileExist("config_rc.json"), "没有配置文件!!");
    _rcParaMap = readConfig("config_rc.json");
}

// ---- Floors and parameters

const std::vector<float>& StrategyConfigUtils::getPriceVector(Text platform) const {
    // The method returns a reference, so it needs a vector that outlives the call for the case
    // that even the fallback platform has no floors.
    static const std::vector<float> none;
    const bool isKnown = mistakes::expect(_priceFloorMap.contains(platform), UnknownPlatform);
    const auto found = _priceFloorMap.find(isKnown ? platform : FallbackPlatform);
    return found == _priceFloorMap.end() ? none : found->second;
}

// Unlike `getPriceVector`, this doesn't turn to the fallback platform: an unknown platform gives
// 0, as does an index out of range.
float StrategyConfigUtils::getPrice(Text platform, int index) const {
    if (!mistakes::expect(_priceFloorMap.contains(platform), UnknownPlatform)) return 0;
    const std::vector<float>& prices = _priceFloorMap.at(platform);
    // The cast turns a negative index into a huge one, so a single comparison refuses both -1 and
    // an index past the end.
    return mistakes::expect(size_t(index) < prices.size(), "Idx超出范围！") ? prices[index] : 0;
}

// The result refers into `_dcParaMap`, so it must not be held across `dropConfigCache` or another
// `initConfigFile`.
const json::Object& StrategyConfigUtils::getAlgoDCParas(Text platform, AdShowType showType) const {
    const std::string format = getAdshowTypeString(showType);
    mistakes::expect(_dcParaMap.has(format), "missing ad show type, please check config");
    return ofPlatform(_dcParaMap[format], platform, "missing platform, please check config").asObject();
}

AlgoRCParas StrategyConfigUtils::getAlgoRCParas(Text platform, AdShowType showType) const {
    const AlgoRCParas defaults;
    const std::string format = getAdshowTypeString(showType);
    if (!mistakes::expect(_rcParaMap.has(format), "没有广告类型！")) return defaults;

    const json::Value& countries = ofPlatform(_rcParaMap[format], platform, "没有此平台");
    const std::string country = player::country();
    // A country without an entry of its own takes the one named "All".
    const json::Value& entry = countries[countries.has(country) ? country : "All"];
    // A missing "ecpm_unset" becomes NaN, which keeps it apart from a real 0. NaN equals nothing,
    // itself included, so it has to be tested with `std::isnan`. The other two values fall back to
    // the defaults of `AlgoRCParas`.
    return {float(entry["ecpm_unset"].asNumber(NAN)), float(entry["ecpm_avg"].asNumber(defaults.ecpmAvg)),
            entry["country_index"].asInt(defaults.countryIndex)};
}

// ---- What the phone keeps

int StrategyConfigUtils::getModelConfigVersion() const {
    // A stored 0 means that no version was ever set; the version in the app's own config counts
    // then.
    const int downloaded = HollixPlatform::getIntForKey(StoredVersion, 0);
    return downloaded ? downloaded : int(HollixAppConfig::getInstance()->getConfigLongValue("DyPricing", "model_ver"));
}

void StrategyConfigUtils::setModelConfigVersion(int version) {
    HollixPlatform::setIntForKey(StoredVersion, version);
}

void StrategyConfigUtils::updateMaxFloor(AdShowType showType, int index) {
    if (!mistakes::expect(_maxShowTypeOutputFloor.contains(showType), "不存在的广告类型!")) return;
    // The index only grows: with 7 on record, 5 and 7 are ignored, and 9 is kept and written to
    // the phone. Leaving early also saves a write for each index that is no record.
    if (index <= getMaxFloor(showType)) return;
    _maxShowTypeOutputFloor[showType] = index;
    HollixPlatform::setIntForKey(_getMaxFloorKey(showType), index);
}

int StrategyConfigUtils::getMaxFloor(AdShowType showType) const {
    return _maxShowTypeOutputFloor.contains(showType) ? _maxShowTypeOutputFloor.at(showType) : 0;
}

std::string StrategyConfigUtils::_getMaxFloorKey(AdShowType showType) {
    return getAdshowTypeString(showType) + "MaxOutputFloor";
}

bool StrategyConfigUtils::isUserAllowATT() const {
    return HollixPlatform::isIOSUserAllowATT();
}

// ---- Sessions

void StrategyConfigUtils::onPause() {
    _paused = base::clock::Moment::now();
    // A paused app may be ended without further notice, so the count is stored now.
    Settings::get().set(StoredSession, engine::Value(_sessionNum));
}

void StrategyConfigUtils::onResume() {
    // Taking the moment out means that each pause is judged once, and that a resume without a
    // pause before it changes nothing.
    const auto paused = std::exchange(_paused, std::nullopt);
    // A pause of 1799 seconds continues the session; from 1800 on, a new one begins.
    if (!paused || paused->seconds() < SessionGap) return;
    _isNewSession = true;
    _sessionNum = base::addClamped(_sessionNum, 1);
    Settings::get().set(StoredSession, engine::Value(_sessionNum));
}

}  // namespace ad
