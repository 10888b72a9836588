#include "text/LocalizedLabel.h"

#include <array>

#include "text/LocalizationMgr.h"

LocalizedLabel* LocalizedLabel::create() {
    return engine::create<LocalizedLabel>();
}

void LocalizedLabel::setLocalizationString(const std::string& text) {
    _localizationString = text;
    updateStringAndFont();
}

void LocalizedLabel::updatePlaceHolderContent(const std::string& first, const std::string& second,
                                              const std::string& third, const std::string& fourth) {
    std::string text = _templateText;
    const std::array contents{&first, &second, &third, &fourth};
    for (size_t i = 0; i < contents.size(); ++i) {
        const std::string marker = "#!" + std::to_string(i + 1);
        const size_t place = text.find(marker);
        if (place != text.npos) text.replace(place, marker.size(), getLocalizationString(*contents[i]));
    }
    engine::Label::setString(text);
}

void LocalizedLabel::setString(const std::string& text) {
    _templateText = text;
    engine::Label::setString(text);
}

void LocalizedLabel::setDefaultFont(const std::string& file) {
    _defaultFont = file;
    updateStringAndFont();
}

void LocalizedLabel::setLocalizationModel(const LocalizationModel& model) {
    _localizationModel = model;
    updateStringAndFont();
}

void LocalizedLabel::setLocalizationModelV2(const LocalizationModelV2& model) {
    _localizationModelV2 = model;
    updateStringAndFont();
}

void LocalizedLabel::setLocalizationFonts(const LocalizationFonts& fonts) {
    _localizationFonts = fonts;
    updateStringAndFont();
}

void LocalizedLabel::setFontOptConfig(const FontOptConfig& config) {
    _fontOptConfig = config;
    updateStringAndFont();
}

std::string LocalizedLabel::getLocalizationString(const std::string& key) const {
    if (_localizationModelV2.isLocalized) {
        const std::string text = LocalizationMgrV2::getInstance().getString(key, _localizationModelV2);
        if (text != key) return text;
    }
    return LocalizationMgr::getInstance().getString(key, _localizationModel);
}

void LocalizedLabel::updateStringAndFont() {
    if (!_defaultFont.empty() && _defaultFont != getBMFontFilePath()) {
        const engine::Size dimensions = getDimensions();
        const auto horizontal = getHorizontalAlignment();
        const auto vertical = getVerticalAlignment();
        const engine::Color3B color = getColor();
        setBMFontFilePath(_defaultFont);
        setDimensions(dimensions.width, dimensions.height);
        setHorizontalAlignment(horizontal);
        setVerticalAlignment(vertical);
        setColor(color);
    }
    setString(getLocalizationString(_localizationString));
}
