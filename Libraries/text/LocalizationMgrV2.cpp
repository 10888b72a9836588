/*
 * Answers texts, fonts and key lists from language files and tells listeners when the language
 * changes. A look-up goes from the file's name to its full path, then to the cache, which reads
 * and converts the file on first use, and last to the entry that fits the language. Texts and
 * fonts looked up singly share one order of fallbacks; looked up together they follow a stricter
 * one. References into the cache hold only until it is cleared.
 */
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/stage/Application.h"
#include "text/LocalizationMgr.h"
#include "text/arabic/CArabicTransformer.h"

using engine::Value;

namespace {

/// What fits a language best among entries by language.
template <class Map>
typename Map::const_iterator findLanguage(const Map& entries, std::string language) {
    // For "pt-BR" this tries "pt-BR", then "pt", then the first entry that begins with "pt", such
    // as "pt-PT", and last "en". The code was cut at its dash by then, so the prefix test sees the
    // bare language.
    auto found = entries.find(language);
    if (found != entries.end()) return found;
    if (const size_t dash = language.find('-'); dash != language.npos) {
        language.resize(dash);
        found = entries.find(language);
        if (found != entries.end()) return found;
    }
    found = std::find_if(entries.begin(), entries.end(),
                         [&](const auto& entry) { return entry.first.starts_with(language); });
    return found != entries.end() ? found : entries.find("en");
}

/// Files list their keys in order; look-ups want a table.
void convertList(Value& file) {
    const Value& read = file;
    // Only files that name their languages and hold a list are converted; one that already holds a
    // table stays as it is.
    if (read["lans"].isNull() || read["localization"].getType() != Value::Type::List) return;
    Value::List keys;
    Value::Map entries;
    for (const Value& element : read["localization"].asList()) {
        for (const auto& [key, entry] : element.asMap()) {
            keys.push_back(key);
            // When a key comes twice, the later entry wins here, while the list of keys names it
            // both times.
            entries[key] = entry;
        }
    }
    // Must wait until the loop is done, since it replaces the very list that the loop walks
    // through.
    file["localization"] = std::move(entries);
    file["localizationKeys"] = std::move(keys);
}

std::vector<std::string> textsOf(const Value& list) {
    std::vector<std::string> texts;
    for (const Value& text : list.asList()) texts.push_back(text.asString());
    return texts;
}

bool isLocalized(const LocalizationModelV2& modelV2, const LocalizationModel& model) {
    return (modelV2.isLocalized && !modelV2.lanFile.empty()) || model.isLocalized;
}

}  // namespace

LocalizationMgrV2& LocalizationMgrV2::getInstance() {
    static LocalizationMgrV2 manager;
    return manager;
}

LocalizationMgrV2::LocalizationMgrV2() {
    init();
}

bool LocalizationMgrV2::init() {
    _language = engine::Application::getCurrentLanguageCode();
    return true;
}

void LocalizationMgrV2::setCurrentLanguageCode(const std::string& code) {
    _language = code;
    _notifyLanguageChanged();
}

void LocalizationMgrV2::_notifyLanguageChanged() {
    const std::string code = _language;
    // Goes through a copy, as a listener may add or remove others while it is told, which could
    // break a walk through the set itself. The check skips those removed meanwhile, whose pointers
    // may be dangling; those added meanwhile aren't told in this round.
    for (I18nListener* listener : std::set(_listeners))
        if (_listeners.contains(listener)) listener->onLanguageChanged(code);
}

bool LocalizationMgrV2::getIsUseOptiomizationFont(const LocalizationModelV2& modelV2,
                                                  const LocalizationModel& model) const {
    // Compares the whole code: "zh" among the option languages doesn't cover "zh-cn".
    return isLocalized(modelV2, model) && _optLans.contains(_language);
}

// ---- Texts

std::string LocalizationMgrV2::getString(const std::string& key, const LocalizationModelV2& model) const {
    if (!model.isLocalized) return key;
    const Value& text = getLocalizationContent(_getFile(model.lanFile)["localization"][key].asMap());
    return text.isNull() ? key : text.asString();
}

std::string LocalizationMgrV2::getString(const std::string& key, const std::string& file) const {
    // The record is marked as localized, or the other overload would hand back the key at once.
    return getString(key, LocalizationModelV2{true, file, key});
}

bool LocalizationMgrV2::getStringAndFont(const std::string& key, const LocalizationModelV2& modelV2,
                                         const LocalizationModel& model, const LocalizationFonts& fonts,
                                         std::string& text, std::string& font) const {
    // Callers get the key as text on both failing paths; `font` is left untouched there.
    text = key;
    if (!modelV2.isLocalized && !model.isLocalized) return false;
    const Value::Map& entry = _getFile(modelV2.lanFile)["localization"][key].asMap();
    // Only the exact language and English count here, without the fallbacks of `findLanguage`. If
    // "ru" has a text but no font, the loop moves on and takes the English text too, so that
    // letters and font match. English may lack a font and then answers an empty one.
    for (const std::string& language : {_language, std::string("en")}) {
        const auto foundText = entry.find(language);
        const auto foundFont = fonts.fonts.find(language);
        const bool hasFont = foundFont != fonts.fonts.end() && !foundFont->second.empty();
        if (foundText == entry.end() || (!hasFont && language != "en")) continue;
        text = foundText->second.asString();
        font = hasFont ? foundFont->second : "";
        return true;
    }
    return false;
}

std::string LocalizationMgrV2::getBMFontPath(const std::string& defaultPath, const LocalizationFonts& fonts,
                                             const LocalizationModelV2& modelV2, const LocalizationModel& model) const {
    if (!isLocalized(modelV2, model)) return defaultPath;
    const auto found = findLanguage(fonts.fonts, _language);
    return found == fonts.fonts.end() ? defaultPath : found->second;
}

const Value& LocalizationMgrV2::getLocalizationContent(const Value::Map& entry) const {
    const auto found = findLanguage(entry, _language);
    return found == entry.end() ? Value::Null : found->second;
}

// ---- All that a language file holds

std::vector<std::string> LocalizationMgrV2::getLocalizationKeys(const LocalizationModelV2& model) const {
    return textsOf(_getFile(model.lanFile)["localizationKeys"]);
}

std::vector<std::string> LocalizationMgrV2::getLocalizationValues(const LocalizationModelV2& model) const {
    std::vector<std::string> texts;
    // Follows the order of the table, not that of the file, so these texts need not line up with
    // `getLocalizationKeys`.
    for (const auto& [key, entry] : _getFile(model.lanFile)["localization"].asMap())
        texts.push_back(getLocalizationContent(entry.asMap()).asString());
    return texts;
}

std::vector<std::string> LocalizationMgrV2::getLanguageCodes(const LocalizationModelV2& model) const {
    return textsOf(_getFile(model.lanFile)["lans"]);
}

const Value& LocalizationMgrV2::_getFile(const std::string& name) const {
    const std::string path = name.empty() ? "" : engine::Files::get().getFullPath(name);
    return path.empty() ? Value::Null : _getFileFromCache(path);
}

const Value& LocalizationMgrV2::_getFileFromCache(const std::string& fullPath) const {
    const auto [entry, isNew] = _files.try_emplace(fullPath);
    if (isNew) {
        entry->second = engine::readPropertyList(fullPath);
        // Done once, before the entry is first handed out, because the look-ups by key need the
        // table.
        convertList(entry->second);
    }
    return entry->second;
}

std::string LocalizationMgrV2::transormArabic(const std::string& text) const {
    return CArabicTransformer::TransformToString(text);
}
