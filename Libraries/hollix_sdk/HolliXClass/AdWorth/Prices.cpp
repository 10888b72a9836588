// The price tables of `AdWorthUtils`.

#include "base/Log.h"
#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/AdWorth/Common.h"
#include "hollix_sdk/HolliXClass/AdWorth/Services.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/configuration/AdConfig.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/AdRule.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidderFactory.h"
#include "hollix_sdk/HolliXClass/bridge/HollixPlatform.h"
#include "hollix_sdk/HolliXClass/config/HollixAppConfig.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

using namespace worth;

namespace {

constexpr char StoredPrices[] = "awu_2oi2_sc2";
/// Far more than a download brings. It travels with each cloud save.
constexpr size_t LargestStored = 1 << 20;

// Tells where a file lies at the time of the call: with `_isDynamic`, "ad_worth.json" becomes
// "dynamic_ad/ad_worth.json".
std::string inAdFolder(const std::string& name) {
    return AdConfig::_isDynamic ? "dynamic_ad/" + name : name;
}

json::Value readFile(const std::string& name) {
    return json::parse(engine::Files::get().readText(name));
}

}  // namespace

AdWorthUtils* AdWorthUtils::getInstance() {
    // It is there before its set-up runs: who hears of the country asks for it.
    static AdWorthUtils* instance = nullptr;
    if (!instance) {
        instance = new AdWorthUtils;
        instance->_initAmazonCmp();
        instance->_initStaticEcpm();
        instance->_init();
    }
    return instance;
}

// ---- Loading

void AdWorthUtils::_initAmazonCmp() {
    _amazonPrices = numbersOf(readFile("ad_amazon_worth.json"));
}

void AdWorthUtils::_initStaticEcpm() {
    _staticEcpm = numbersOf(readFile(inAdFolder("ad_worth_static.json")));
}

// The order matters. The country comes first, because the bidders' default prices are chosen by
// it. The stored prices come before the shipped ones, because they replace the whole table, while
// the shipped ones only fill its gaps. Without the ad SDK nothing is loaded here.
void AdWorthUtils::_init() {
    if (!HollixAppConfig::getInstance()->isUseAdSdk()) return;
    _readCountry();
    const json::Value whole = _readWholeConfigFromApp();
    _parseJsonObject(_readFromServerSaved());
    _compareWithBuiltInData(_readFromApp(whole));
    if (!_country.empty()) _parseBidderDefaultEcpm(whole);
}

/// Downloads only add to the table, so one that is too large would stay so.
json::Value AdWorthUtils::_readFromServerSaved() {
    // The limit is 1,048,576 bytes, and a text of just that length stays. After the removal the
    // table reads as an empty object, and the shipped prices serve until new ones are stored.
    if (settings().getText(StoredPrices).size() > LargestStored) settings().remove(StoredPrices);
    return storedTable(StoredPrices);
}

json::Value AdWorthUtils::_readWholeConfigFromApp() {
    const std::string name = inAdFolder("ad_worth.json");
    const bool exists = engine::Files::get().isFile(name);
    // A missing file is reported here and one that can't be parsed below, so each case gives one
    // message.
    HXASSERT(exists, "adworth::广告价值配置文件不存在", AssertDialog);
    const json::Value whole = readFile(name);
    if (!whole.isNull())
        AdConfig::checkAdConfigPackageName(whole["package"].asText(), name);
    else if (exists)
        base::log::warning(LogTag, "%s is no JSON", name.c_str());
    return whole;
}

void AdWorthUtils::_parseJsonObject(const json::Value& prices) {
    // Replaces the table, so prices from an earlier load don't linger when the set-up runs again.
    _ecpm = numbersOf(prices);
}

void AdWorthUtils::_compareWithBuiltInData(const json::Value& shipped) {
    // `merge` leaves keys alone that are there already: with a stored {a: 2} and a shipped {a: 1,
    // b: 3}, the table ends as {a: 2, b: 3}.
    _ecpm.merge(numbersOf(shipped));
}

void AdWorthUtils::_parseBidderDefaultEcpm(const json::Value& whole) {
    // Holds one country at a time. The assignment drops the prices of the country before.
    _bidderDefaultEcpm = numbersOf(whole["bidder_default"][_country]);
}

// Asks for all countries, so the request is the same whichever country has just been found.
void AdWorthUtils::readEcpmFromServer() {
    ask("ecpm", "/getecpm.php?packagename=" + HollixPlatform::getPackageName() + "&country=ALL",
        [this](Text body) { takeDownload(body); });
}

void AdWorthUtils::takeDownload(Text body) {
    const json::Value groups = json::parse(body);
    if (groups.isNull()) return base::log::warning(LogTag, "the table of prices that came is no JSON");
    // The names of the groups play no part. A key that is in two groups keeps the price of the one
    // visited last, and prices that the download doesn't mention stay.
    for (const auto& [name, group] : groups.asObject())
        for (const auto& [adKey, ecpm] : numbersOf(group)) _ecpm[adKey] = ecpm;
    // What is stored is the whole merged table, with the shipped prices in it, and not just the
    // download.
    if (!_ecpm.empty()) storeTable(StoredPrices, _ecpm);
}

// Holds across launches, unlike `gotRealEcpm`, until a download names the same key.
void AdWorthUtils::setEcpmForAdKey(Text adKey, float ecpm) {
    _ecpm[adKey] = ecpm;
    storeTable(StoredPrices, _ecpm);
}

// ---- Asking

float AdWorthUtils::getEcpmForAdKey(Text adKey) const {
    // A bidder's price is final even when it is 0; the tables are not consulted then.
    if (const AdBidder* bidder = AdBidderFactory::getInstance()->getBidder(adKey)) return bidder->_statisticPrice;
    for (const Prices* table : {&_realEcpm, &_staticEcpm, &_ecpm})
        if (const auto found = table->find(adKey); found != table->end()) return found->second;
    // Only the first "_" counts: "pool_a_b" is looked up as "a_b", and in the last table alone. A
    // key without one gives 0.
    const size_t mark = adKey.find('_');
    return mark == adKey.npos ? 0 : valueOf(_ecpm, adKey.substr(mark + 1));
}

float AdWorthUtils::getRealEcpmForAdKey(Text adKey) const {
    return valueOf(_realEcpm, adKey);
}

float AdWorthUtils::getStaticEcpmForAdKey(Text adKey) const {
    return valueOf(_staticEcpm, adKey);
}

float AdWorthUtils::getAmazonPrice(Text pricePoint) const {
    return valueOf(_amazonPrices, pricePoint, -1);
}

float AdWorthUtils::getBidderDefaultEcpm(Text adKey) const {
    // An entry in the table isn't enough: the unit must also have a bidder now.
    return AdBidderFactory::getInstance()->getBidder(adKey) ? valueOf(_bidderDefaultEcpm, adKey) : 0;
}

float AdWorthUtils::getFacebookBoundPrice(AdType adType, AdShowType showType, Text adKey) const {
    // With a default of 2.5 and a floor of 3 the result is 3. A unit that doesn't bid brings in 0,
    // so the rules' floor decides unless it is negative.
    return std::max(getBidderDefaultEcpm(adKey), AdRule::getInstance()->getBoundPrice(showType, adType, adKey));
}

}  // namespace ad
