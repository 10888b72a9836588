#include "drovik/loaders/LabelLoaders.h"

#include "drovik/reader/Conversions.h"
#include "engine/files/Files.h"
#include "text/LocalizedLabel.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::Label;

engine::Node* LabelLoader::createNode(engine::Node*, VORNReader*) {
    return LocalizedLabel::create();
}

namespace {

/// The record of version 2 wins, in either order.
void setLocalization(LocalizedLabel& label, const LocalizationModel& model) {
    label.setLocalizationModel(model);
    if (model.isLocalized && !label.getLocalizationModelV2().isLocalized) label.setLocalizationString(model.key);
}

void setLocalizationV2(LocalizedLabel& label, const LocalizationModelV2& model) {
    label.setLocalizationModelV2(model);
    if (model.isLocalized) label.setLocalizationString(model.lanKey);
}

}  // namespace

const PropertyTable& LabelLoader::getProperties() const {
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {BlendFunc, "blendFunc", &Label::setBlendFunc},
            {Text, "string", &LocalizedLabel::setLocalizationString},
            {Localization, "localization",
             [](LocalizedLabel& label, const LocalizationModel& model) { setLocalization(label, model); }},
            {LocalizationV2, "localizationV2",
             [](LocalizedLabel& label, const LocalizationModelV2& model) { setLocalizationV2(label, model); }},
            {IntegerLabeled, "horizontalAlignment",
             [](Label& label, int side) { label.setHorizontalAlignment(engine::HorizontalAlignment(side)); }},
            {IntegerLabeled, "verticalAlignment",
             [](Label& label, int side) { label.setVerticalAlignment(engine::VerticalAlignment(side)); }},
            {Size, "dimensions", [](Label& label, engine::Size size) { label.setDimensions(size.width, size.height); }},
            {Check, "enableWrap", &Label::enableWrap},
        });
    return table;
}

const PropertyTable& LabelBMFontLoader::getProperties() const {
    static const PropertyTable table(
        &LabelLoader::getProperties(),
        {
            {FntFile, "fntFile",
             [](LocalizedLabel& label, const std::string& font, VORNReader& reader) {
                 label.setDefaultFont(findMergedFont(reader, font));
             }},
            {Float, "lineSpace", &Label::setLineSpacing},
            {FontI18n, "fontI18n", &LocalizedLabel::setLocalizationFonts},
            {VORNNodeProperty::FontOptConfig, "fontOptConfig", &LocalizedLabel::setFontOptConfig},
            // Left by older scene files; the option font has taken their place.
            {SeparatorCheck, "isOptimized", [](Label&, bool) {}},
            {FontTTF, "optimizationFont", [](Label&, const std::string&) {}},
            {FloatScale, "fontSize", [](Label&, float) {}},
            {Color3, "fontColor", [](Label&, engine::Color3B) {}},
            {Byte, "fontOpacity", [](Label&, uint8_t) {}},
        });
    return table;
}

void LabelBMFontLoader::onHandlePropTypeSeparatorCheck(const PropertyPlace& place, bool on) {
    if (!getProperties().find(SeparatorCheck, place.name)) onHandlePropTypeCheck(place, on);
}

void LabelTTFLoader::onHandlePropTypeFontTTF(const PropertyPlace& place, const std::string& font) {
    auto* label = dynamic_cast<Label*>(place.node);
    if (!label || place.name != "fontName") return LabelLoader::onHandlePropTypeFontTTF(place, font);
    _isFontFile = engine::Files::get().isFile(font);
    if (!_isFontFile) return label->setSystemFontName(font);
    engine::TtfConfig config = label->getTTFConfig();
    config.fontFilePath = font;
    label->setTTFConfig(config);
}

void LabelTTFLoader::onHandlePropTypeFloatScale(const PropertyPlace& place, float size) {
    auto* label = dynamic_cast<Label*>(place.node);
    if (!label || place.name != "fontSize") return LabelLoader::onHandlePropTypeFloatScale(place, size);
    if (!_isFontFile) return label->setSystemFontSize(size);
    engine::TtfConfig config = label->getTTFConfig();
    config.fontSize = size;
    label->setTTFConfig(config);
}

}  // namespace drovik
