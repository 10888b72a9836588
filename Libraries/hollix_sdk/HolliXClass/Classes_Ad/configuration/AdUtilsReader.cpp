#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdUtilsReader.h"

#include <algorithm>

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthStatistic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AppLovinPoolConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/Mistakes.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyBinary.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyCombination.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyDynamic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyGroupping.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/strategies/PreloadStrategyStatic.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapterFactory.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

using engine::RefPtr;

namespace {

PreloadStrategy* createStrategy(const std::string& name, const AdPool& pool) {
    const AdShowType format = pool._showType;
    if (name == kStaticPreloadStrategyName) return PreloadStrategyStatic::create(format, pool._name, pool._adIds);
    if (name == kDynamicPreloadStrategyName) return PreloadStrategyDynamic::create(format, pool._name, pool._adIds);
    if (name == kBinaryPreloadStrategyName)
        return PreloadStrategyBinary::create(format, pool._name, pool._adIds, 0, -1);
    if (name == kGroupingPreloadStrategyName) return PreloadStrategyGroupping::create(format, pool._name, pool._adIds);
    if (name == kCombinationPreloadStrategyName)
        return PreloadStrategyCombination::create(format, pool._name, pool._adIds);
    return nullptr;
}

void declareUnit(AdIdInfo info) {
    AdWorthStatistic::getInstance()->insertValueToMap(info.adId, info);
}

/// `instead` where the member is there but says nothing.
std::string textOf(const json::Value& object, const char* key, const char* instead) {
    const std::string& text = object[key].asText();
    return text.empty() && object.has(key) ? instead : text;
}

}  // namespace

bool _isPlatformActive(const std::string& platform) {
    return platform != "ironsource" || !HollixPlatform::is3rdAppMusicPlaying();
}

std::string AdUtilsReader::getAdTypeKeyString(AdShowType format) {
    static constexpr const char* Keys[] = {"banners", "interstitials", "videos"};
    HXASSERT(format != AdShowType::Unknown, "未知广告类型");
    return size_t(format) < std::size(Keys) ? Keys[size_t(format)] : "";
}

// ---- Pools

void AdUtilsReader::_readPoolsConfig(engine::Vector<AdPoolItem>& items, AdPools& pools) {
    if (_section.isNull()) return;
    for (const auto& [name, settings] : require(_section, "pools", "缺少配置pools").asObject())
        if (_isPlatformActive(name)) pools[name] = readPool(name, settings, items);
    std::ranges::stable_sort(items, std::greater(), [](const auto& item) { return item->_position; });
}

RefPtr<AdPool> AdUtilsReader::readPool(Text name, const json::Value& settings, engine::Vector<AdPoolItem>& items) {
    const json::List& adIds = settings["ad_unit_list"].asList();
    HXASSERT(settings.isObject(), "池" + name + "配置错误", AssertDialog);
    HXASSERT(!settings[kPreloadStrategyKey].asText().empty(), "池" + name + "缺少预加载策略", AssertDialog);
    HXASSERT(!adIds.empty(), "池" + name + "缺少广告单元", AssertDialog);

    auto pool = engine::make<AdPool>();
    pool->_name = name;
    pool->_showType = _format;
    _addAdUnitsToPool(*pool, adIds, items);
    _setPoolLoadStrategy(*pool, textOf(settings, kPreloadStrategyKey, kStaticPreloadStrategyName),
                         textOf(settings, kPreloadTimingKey, "Auto"));
    return pool;
}

void AdUtilsReader::_addAdUnitsToPool(AdPool& pool, const json::List& adIds, engine::Vector<AdPoolItem>& items) {
    const AdType type = AdAdapterFactory::adTypeForPlatform(_format, pool._name);
    pool._adIds.reserve(adIds.size());
    for (int position = 0; position < int(adIds.size()); ++position) {
        const std::string& adId = pool._adIds.emplace_back(adIds[position].asText());
        if (pool._name == "applovin_pool") AppLovinPoolConfig::getInstance()->addAppLovinPoolAdId(adId);
        items.push_back(engine::make<AdPoolItem>(adId, pool._name, position));
        declareUnit({adId, _format, type, pool._name, position});
        AdAdapterFactory::getInstance()->getOrCreateAdapter(_format, adId, pool._name);
    }
}

void AdUtilsReader::_setPoolLoadStrategy(AdPool& pool, Text strategyName, Text timing) {
    PreloadStrategy* strategy = createStrategy(strategyName, pool);
    if (!strategy) return logMistake("无法识别的预加载策略:" + strategyName);
    pool._preloader = AdPoolPreloader::create(_format, pool._name, strategy, timing);
}

// ---- Bidders

void AdUtilsReader::readBiddersInfo(AdBidders& bidders) {
    for (const auto& [platform, units] : _section["bidders"].asObject()) {
        if (!_isPlatformActive(platform)) continue;
        engine::Vector<AdBidder> ofPlatform;
        for (const auto& [adId, priority] : units.asObject())
            ofPlatform.push_back(readBidder(platform, adId, priority.asInt()));
        bidders[platform] = std::move(ofPlatform);
    }
}

AdBidder* AdUtilsReader::readBidder(Text platform, Text adId, int priority) {
    AdBidder* bidder = AdBidderFactory::getInstance()->getOrCreateAdapter(_format, platform, adId);
    if (_format == AdShowType::Banner && platform == "facebook" &&
        !AdUtils::shared()->getBannerAdUtils()->isRefreshFacebook())
        bidder->_isShowOnlyWithinLevel = true;
    declareUnit({adId, _format, AdBidderFactory::adTypeForPlatform(_format, platform), platform, priority});
    return bidder;
}

// ---- Pages

void AdUtilsReader::readPageInfo(const AdPools& pools, const AdBidders& bidders, AdPages& pages, int& minLevel) {
    if (!_section.isNull() && !_section.has("pages")) logMistake("无pages");
    for (const auto& [name, settings] : _section["pages"].asObject()) {
        pages[name] = readPage(name, settings, pools, bidders);
        const json::Value& ctrl = settings["ctrl"];
        minLevel = ctrl.has("level") ? std::min(minLevel, ctrl["level"].asInt()) : 0;
    }
}

RefPtr<AdPage> AdUtilsReader::readPage(Text name, const json::Value& settings, const AdPools& pools,
                                       const AdBidders& bidders) {
    if (!settings.has("ctrl")) logMistake("page没有ctrl信息: " + name);
    if (!settings.has("pools")) logMistake("page没有池信息: " + name);

    AdPools ownPools;
    engine::Vector<AdBidder> ownBidders;
    for (const json::Value& entry : settings["pools"].asList()) {
        const std::string& source = entry.asText();
        if (!isSourceActive(source)) continue;
        if (!pools.contains(source) && !bidders.contains(source)) logMistake("无对应池: " + source);
        if (pools.contains(source)) ownPools[source] = pools.at(source);
        if (bidders.contains(source)) std::ranges::copy(bidders.at(source), std::back_inserter(ownBidders));
    }
    auto page = engine::make<AdPage>();
    page->init(name, readCheckChain(settings["ctrl"]), ownPools, ownBidders);
    return page;
}

bool AdUtilsReader::isSourceActive(Text name) const {
    if (_format == AdShowType::Interstitial && name == "hollix") return AdUtils::shared()->isInterstitialAdActivate();
    return _isPlatformActive(name);
}

AdCheckChain* AdUtilsReader::readCheckChain(const json::Value& ctrl) const {
    AdCheckChain* chain = AdCheckChain::create();
    if (_format == AdShowType::Video)
        chain->initForVideoPage(ctrl);
    else if (_format == AdShowType::Interstitial)
        chain->initForIntersitialPage(ctrl);
    else
        chain->initForBannerPage(ctrl);
    return chain;
}

}  // namespace ad
