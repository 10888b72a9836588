/*
 * Loads one JSON file per format into two tables, format first and country second, and answers
 * both price questions through the same lookup. The constructor does the first load, so the
 * instance never answers before the files have been tried.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/pricing/CountryPriceUtils.h"

#include "engine/files/Files.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/rules/Names.h"
#include "json/Value.h"

using ad::AdShowType;

CountryPriceUtils* CountryPriceUtils::getInstance() {
    static auto* instance = new CountryPriceUtils;
    return instance;
}

float CountryPriceUtils::getCountryPrice(const std::string& country, AdShowType showType) const {
    return find(_countryPrices, country, showType);
}

float CountryPriceUtils::getCountryRealP75Ecpm(const std::string& country, AdShowType showType) const {
    return find(_countryRealP75Ecpm, country, showType);
}

float CountryPriceUtils::find(const Table& table, const std::string& country, AdShowType showType) {
    // Stands in both when the format has no table and when its table lacks the country, so callers
    // can't tell it from a real price of 10.
    constexpr float Unknown = 10;
    const auto prices = table.find(showType);
    return prices == table.end() ? Unknown : ad::findNamed(prices->second, country).value_or(Unknown);
}

void CountryPriceUtils::_loadConfig() {
    for (const AdShowType showType : {AdShowType::Interstitial, AdShowType::Video, AdShowType::Banner})
        _loadConfigForAdShowType(showType);
}

void CountryPriceUtils::_loadConfigForAdShowType(AdShowType showType) {
    const json::Value rows = json::parse(engine::Files::get().readText(_getConfigFileName(showType)));
    if (!rows.isList()) return;
    // Both tables start empty, so a country that a new file leaves out falls back to the default
    // instead of keeping its old price. This comes after the list check, which is why a broken
    // file does no harm to them. If a country has two rows, the later one wins.
    auto& prices = _countryPrices[showType] = {};
    auto& upperQuartiles = _countryRealP75Ecpm[showType] = {};
    for (const json::Value& row : rows.asList()) {
        const std::string& country = row["system_country"].asText();
        if (country.empty()) continue;
        prices[country] = float(row["v1"].asNumber());
        upperQuartiles[country] = float(row["真实p75_ecpm"].asNumber());
    }
}

std::string CountryPriceUtils::_getConfigFileName(AdShowType showType) {
    if (showType == AdShowType::Banner) return "Country_75ecpm_banner.json";
    if (showType == AdShowType::Interstitial) return "Country_75ecpm_Interstitial.json";
    return showType == AdShowType::Video ? "Country_75ecpm_video.json" : "";
}
