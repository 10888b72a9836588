#pragma once

#include <set>
#include <string>

#include "scene_format/LocalizationRecords.h"

/// Finds texts in the common tables. Until there are tables, every text stays as it is.
class LocalizationMgr {
public:
    static LocalizationMgr& getInstance();

    /// The phone's language, such as "zh-Hans" or "en".
    std::string getCurrentLanguageCode() const;

    /// The text of a key, or the key itself.
    std::string getString(const std::string& key, const LocalizationModel& model) const { return key; }
    std::string getString(const LocalizationModel& model) const { return getString(model.key, model); }
};

/// Finds texts in the language files of screens, and knows which languages are drawn with the option font.
class LocalizationMgrV2 {
public:
    static LocalizationMgrV2& getInstance();

    /// The language that the player has chosen, in place of the phone's.
    void setCurrentLanguageCode(const std::string& language) { _language = language; }

    /// The text of a key, or the key itself.
    std::string getString(const std::string& key, const LocalizationModelV2& model) const { return key; }
    std::string getString(const LocalizationModelV2& model) const { return getString(model.lanKey, model); }

    void setOptLans(std::set<std::string> languages) { _optLans = std::move(languages); }
    const std::set<std::string>& getOptLans() const { return _optLans; }

private:
    std::set<std::string> _optLans;
    std::string _language;
};
