#pragma once

#include <array>
#include <optional>

#include "engine/text/Label.h"
#include "scene_format/LocalizationRecords.h"
#include "text/TakesText.h"

/// The label of scenes: shows a text, or the text of a key in the player's language, in the font for it.
///
/// From the first `setDefaultFont` or `setLocalizationFonts` on it chooses its font by itself: the bitmap font of the
/// language, else the default one; in option languages the font of its `FontOptConfig`.
class LocalizedLabel : public engine::Label, public TakesText {
public:
    static LocalizedLabel* create();
    LocalizedLabel();

    void setLocalizationString(const std::string& text) override;

    /// The key's text in the player's language; the key itself when there is none.
    std::string getLocalizationString(const std::string& key) const;
    /// Chooses text and font anew.
    void updateStringAndFont();

    /// The contents may be keys themselves. They are filled in again when the language changes.
    void updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                  const std::string& fourth) override;

    /// Chinese, Arabic and Cyrillic text leaves a font file for a system font, which has all letters.
    void setString(const std::string& text) override;

    /// The smaller font of the label's area is taken instead while it has all letters of the text.
    bool setBMFontFilePath(const std::string& file, engine::Vec2 imageOffset = {}, float size = 0) override;
    /// The pictures and letters of the label's area were merged.
    void updateLabelWithBatchEnd();

    void setDefaultFont(const std::string& file);
    const std::string& getDefaultFont() const { return _defaultFont; }

    void setLocalizationModel(const LocalizationModel& model);
    const LocalizationModel& getLocalizationModel() const { return _localizationModel; }
    void setLocalizationModelV2(const LocalizationModelV2& model);
    const LocalizationModelV2& getLocalizationModelV2() const { return _localizationModelV2; }
    void setLocalizationFonts(const LocalizationFonts& fonts);
    const LocalizationFonts& getLocalizationFonts() const { return _localizationFonts; }
    void setFontOptConfig(const FontOptConfig& config);
    const FontOptConfig& getFontOptConfig() const { return _fontOptConfig; }

protected:
    void shapeForMeasuring(std::u32string& text) const override;
    void arrangeLine(std::u32string& line) const override;

private:
    /// How the label drew without bitmap font before an option language came.
    struct PlainFont {
        Kind kind;
        engine::TtfConfig ttf;
        std::string systemFont;
        float systemFontSize;
        engine::Color4B textColor, outlineColor;
    };

    /// Sets the font of the language, and answers the text that goes with it.
    std::string chooseTextAndFont();
    void onLanguageChanged();
    void fillPlaceHolders();
    void useOptionFont();
    void leaveOptionFont();
    void useBitmapFont(const std::string& file);
    void followMerge();
    std::string findMergedFont() const;

    LocalizationModel _localizationModel;
    LocalizationModelV2 _localizationModelV2;
    LocalizationFonts _localizationFonts;
    FontOptConfig _fontOptConfig;
    std::string _defaultFont;
    std::string _unmergedFont;  ///< The bitmap font that was set, whichever stands in for it.
    std::string _localizationString;
    std::string _templateText;  ///< The last text before place-holders were filled.
    std::optional<std::array<std::string, 4>> _placeHolderContents;
    std::optional<PlainFont> _plainFont;  ///< Kept while the option font is in use.
    bool _fontManaged = false;
    bool _holdTemplate = false;  ///< While place-holders are filled.
    bool _isArabic = false;
};
