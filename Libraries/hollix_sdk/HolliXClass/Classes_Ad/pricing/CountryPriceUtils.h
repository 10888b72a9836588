#pragma once

#include <map>
#include <string>

#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"

/// What ads of each format fetch in each country, from three files. Where those say nothing, a price is 10.
class CountryPriceUtils {
public:
    static CountryPriceUtils* getInstance();

    float getCountryPrice(const std::string& country, ad::AdShowType showType) const;
    /// The price that three of four ads stay below. Searches through a pool begin there.
    float getCountryRealP75Ecpm(const std::string& country, ad::AdShowType showType) const;
    /// A format whose file is missing or broken keeps its prices.
    void reloadConfig() { _loadConfig(); }

private:
    using Table = std::map<ad::AdShowType, std::map<std::string, float>>;

    CountryPriceUtils() { _loadConfig(); }
    void _loadConfig();
    void _loadConfigForAdShowType(ad::AdShowType showType);
    static std::string _getConfigFileName(ad::AdShowType showType);
    static float find(const Table& table, const std::string& country, ad::AdShowType showType);

    Table _countryPrices, _countryRealP75Ecpm;
};
