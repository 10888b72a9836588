#pragma once

#include <string>
#include <unordered_map>

#include "engine/values/Color.h"
#include "engine/values/Geometry.h"

/// What scenes say about texts and fonts by language. Labels and buttons keep these records.

/// A text looked up in a table of texts.
struct LocalizationModel {
    bool isLocalized = false;
    bool useCustomFile = false;  ///< Looks in `customFilePath` instead of the common table.
    std::string customFilePath;
    std::string key;
};

/// A text looked up in the language file of its screen. Wins over a `LocalizationModel` when both are on.
struct LocalizationModelV2 {
    bool isLocalized = false;
    std::string lanFile;
    std::string lanKey;
};

struct LocalizationFonts {
    bool isLocalized = false;                            ///< Carried along; nobody acts on it.
    std::unordered_map<std::string, std::string> fonts;  ///< Language code and bitmap font.
};

/// The font that stands in for the bitmap fonts in languages which those lack.
struct FontOptConfig {
    std::string fontTTF = "Helvetica";  ///< A font file, else the name of a system font.
    engine::Color4B textColor;
    float fontSize = 12;
    engine::Color4B outlineColor{0, 0, 0, 255};
    int outlineSize = 0;
};

/// One layer of a label that has several.
struct STLabelConfig {
    std::string fntFile = "missing-font.fnt";
    LocalizationFonts fontI18n;
    engine::Color3B fontColor;
    uint8_t opacity = 255;
    engine::Vec2 offset;
};
