#pragma once

#include "engine/text/Label.h"
#include "scene_format/LocalizationRecords.h"
#include "text/TakesText.h"

/// The label of scenes: shows a text, or the text of a key in the player's language, in the font for it.
class LocalizedLabel : public engine::Label, public TakesText {
public:
    static LocalizedLabel* create();

    void setLocalizationString(const std::string& text) override;
    void updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                  const std::string& fourth) override;
    void setString(const std::string& text) override;

    /// The bitmap font that holds unless the language has one of its own.
    void setDefaultFont(const std::string& file);

    void setLocalizationModel(const LocalizationModel& model);
    const LocalizationModel& getLocalizationModel() const { return _localizationModel; }
    void setLocalizationModelV2(const LocalizationModelV2& model);
    const LocalizationModelV2& getLocalizationModelV2() const { return _localizationModelV2; }
    void setLocalizationFonts(const LocalizationFonts& fonts);
    const LocalizationFonts& getLocalizationFonts() const { return _localizationFonts; }
    void setFontOptConfig(const FontOptConfig& config);
    const FontOptConfig& getFontOptConfig() const { return _fontOptConfig; }

private:
    std::string getLocalizationString(const std::string& key) const;
    void updateStringAndFont();

    LocalizationModel _localizationModel;
    LocalizationModelV2 _localizationModelV2;
    LocalizationFonts _localizationFonts;
    FontOptConfig _fontOptConfig;
    std::string _defaultFont;
    std::string _localizationString;
    std::string _templateText;  ///< The last text before place-holders were filled.
};
