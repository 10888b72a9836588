#include "hollix_sdk/HolliXClass/config/CountryUtils.h"

#include "engine/files/Files.h"
#include "json/Value.h"

CountryUtils* CountryUtils::getInstance() {
    static auto* countries = new CountryUtils;
    return countries;
}

void CountryUtils::init() const {
    if (!_loaded) _loadConfig();
}

const std::set<std::string>& CountryUtils::getDevelopedCountries() const {
    init();
    return _developedCountries;
}

void CountryUtils::_loadConfig() const {
    _loaded = true;
    const json::Value file = json::parse(engine::Files::get().readText(CONFIG_FILE_NAME));
    if (file["version"].isText()) _version = file["version"].asText();
    const json::Value& codes = file["developed_countries"];
    if (!codes.isList()) return;
    _developedCountries.clear();
    for (const json::Value& code : codes.asList())
        if (code.isText()) _developedCountries.insert(code.asText());
}
