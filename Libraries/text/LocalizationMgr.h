#pragma once

#include <map>
#include <set>
#include <string>

#include "engine/values/Value.h"
#include "scene_format/LocalizationRecords.h"

/// Finds texts in tables by key and language: "VornLocalization.plist", or one that the text names. Its language is the
/// phone's.
///
/// A key that is not found, here and below, stands for itself.
class LocalizationMgr {
public:
    static LocalizationMgr& getInstance();

    /// Goes back to the phone's language.
    bool init();

    const std::string& getCurrentLanguageCode() const { return _language; }
    /// "zh-Hans" becomes "zh-cn" and "zh-Hant" becomes "zh-tw".
    void setCurrentLanguageCode(const std::string& code);

    std::string getString(const std::string& key, const std::string& file) const;
    std::string getString(const std::string& key, const LocalizationModel& model) const;
    std::string getString(const LocalizationModel& model) const { return getString(model.key, model); }

private:
    LocalizationMgr();
    const engine::Value& _getFileFromCache(const std::string& fullPath) const;

    std::string _language;
    mutable std::map<std::string, engine::Value> _files;
};

/// Hears that the player has chosen a language.
class I18nListener {
public:
    virtual ~I18nListener() = default;
    virtual void onLanguageChanged(const std::string& code) = 0;
};

/// Finds texts, fonts and pictures in the language that the player chose, from the language files that scenes name.
class LocalizationMgrV2 {
public:
    static LocalizationMgrV2& getInstance();
    bool init();

    const std::string& getCurrentLanguageCode() const { return _language; }
    /// Tells all listeners.
    void setCurrentLanguageCode(const std::string& code);

    /// Not retained. They may come and go while they are told of a change.
    void addListener(I18nListener* listener) { _listeners.insert(listener); }
    void removeListener(I18nListener* listener) { _listeners.erase(listener); }

    /// Languages that are drawn with the option font of a label, for want of letters in its bitmap fonts.
    void setOptLans(std::set<std::string> languages) { _optLans = std::move(languages); }
    const std::set<std::string>& getOptLans() const { return _optLans; }
    bool getIsUseOptiomizationFont(const LocalizationModelV2& modelV2, const LocalizationModel& model) const;

    // ---- Texts

    std::string getString(const std::string& key, const LocalizationModelV2& model) const;
    std::string getString(const LocalizationModelV2& model) const { return getString(model.lanKey, model); }
    std::string getString(const std::string& key, const std::string& file) const;

    /// The text together with the bitmap font for it. Where text or font lack the language, both are the English ones.
    /// An empty font means the label's default font. False when nothing was found; the text is the key then.
    bool getStringAndFont(const std::string& key, const LocalizationModelV2& modelV2, const LocalizationModel& model,
                          const LocalizationFonts& fonts, std::string& text, std::string& font) const;

    /// The bitmap font of the language, or `defaultPath`.
    std::string getBMFontPath(const std::string& defaultPath, const LocalizationFonts& fonts,
                              const LocalizationModelV2& modelV2, const LocalizationModel& model) const;

    /// Of values by language, the one that fits best: the language itself, without its region, with another region, or
    /// English. Null when there is none of these.
    const engine::Value& getLocalizationContent(const engine::Value::Map& entry) const;

    // ---- All that a language file holds

    std::vector<std::string> getLocalizationKeys(const LocalizationModelV2& model) const;  ///< In the file's order.
    std::vector<std::string> getLocalizationValues(const LocalizationModelV2& model) const;
    std::vector<std::string> getLanguageCodes(const LocalizationModelV2& model) const;

    void clearAllCache() { _files.clear(); }

    std::string transormArabic(const std::string& text) const;

private:
    LocalizationMgrV2();
    void _notifyLanguageChanged();
    /// Null when there is no such file.
    const engine::Value& _getFile(const std::string& name) const;
    const engine::Value& _getFileFromCache(const std::string& fullPath) const;

    std::string _language;
    std::set<std::string> _optLans;
    std::set<I18nListener*> _listeners;
    mutable std::map<std::string, engine::Value> _files;
};
