/*
 * Looks up a key in a property list and answers its text for the current language, then for the
 * first two letters of that language, then in English. Lists stay in memory once read.
 */
#include "text/LocalizationMgr.h"

#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/stage/Application.h"

using engine::Value;

LocalizationMgr& LocalizationMgr::getInstance() {
    static LocalizationMgr manager;
    return manager;
}

LocalizationMgr::LocalizationMgr() {
    init();
}

bool LocalizationMgr::init() {
    _language = engine::Application::getCurrentLanguageCode();
    return true;
}

void LocalizationMgr::setCurrentLanguageCode(const std::string& code) {
    _language = code == "zh-Hans" ? "zh-cn" : code == "zh-Hant" ? "zh-tw" : code;
}

std::string LocalizationMgr::getString(const std::string& key, const std::string& file) const {
    const std::string path = engine::Files::get().getFullPath(file);
    if (path.empty()) return key;
    const Value::Map& texts = _getFileFromCache(path)[key].asMap();
    const auto find = [&](const std::string& language) { return texts.find(language); };

    auto found = find(_language);
    // With "zh-tw" the look-ups are "zh-tw", "zh" and "en". A two-letter code leaves this empty,
    // so the second look-up is skipped; "en" isn't tried a second time.
    const std::string region = _language.size() > 2 ? _language.substr(0, 2) : "";
    if (found == texts.end() && !region.empty()) found = find(region);
    if (found == texts.end() && region != "en" && _language != "en") found = find("en");
    return found == texts.end() ? key : found->second.asString();
}

std::string LocalizationMgr::getString(const std::string& key, const LocalizationModel& model) const {
    if (!model.isLocalized) return key;
    return getString(key, model.useCustomFile ? model.customFilePath : "VornLocalization.plist");
}

const Value& LocalizationMgr::_getFileFromCache(const std::string& fullPath) const {
    // One look-up both finds an entry and makes room for a new one, so a path is read only on its
    // first use.
    const auto [entry, isNew] = _files.try_emplace(fullPath);
    if (isNew) entry->second = engine::readPropertyList(fullPath);
    return entry->second;
}
