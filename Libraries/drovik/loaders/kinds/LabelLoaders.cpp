/*
 * Creates the label nodes and applies their scene properties, along with those of the localized
 * sprite. Setters that labels have in common come from labelSetters(), a template because the
 * label classes offer the same methods without the table relying on a common base. Most values go
 * through the static tables. A few handlers step in before that, to drop or redirect a property,
 * or to choose between a system font and a font file. That last choice is state kept in the
 * loader, so the order of font name and size matters.
 */
#include "drovik/loaders/kinds/LabelLoaders.h"

#include "drovik/reader/Conversions.h"
#include "drovik/reader/VORNReader.h"
#include "engine/files/Files.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::Label;

engine::Node* LabelLoader::createNode(engine::Node*, VORNReader*) {
    return LocalizedLabel::create();
}

namespace {

/// What labels of all kinds know.
template <class AnyLabel>
std::vector<PropertySetter> labelSetters(std::vector<PropertySetter> more = {}) {
    // The setters are made for AnyLabel, and on a node of another class they report false. The
    // texts given by "string" and by a localization go through the same setLocalizationString(),
    // so between those two the one applied last shows.
    std::vector<PropertySetter> setters{
        {BlendFunc, "blendFunc", [](AnyLabel& label, engine::BlendFunc blend) { label.setBlendFunc(blend); }},
        {Text, "string", [](AnyLabel& label, const std::string& text) { label.setLocalizationString(text); }},
        {LocalizationV2, "localizationV2",
         [](AnyLabel& label, const LocalizationModelV2& model) {
             label.setLocalizationModelV2(model);
             // The label gets the key itself, not a text looked up beforehand as for buttons. A
             // record that isn't localized is stored but leaves the string alone.
             if (model.isLocalized) label.setLocalizationString(model.lanKey);
         }},
        {IntegerLabeled, "horizontalAlignment",
         [](AnyLabel& label, int side) { label.setHorizontalAlignment(engine::HorizontalAlignment(side)); }},
        {IntegerLabeled, "verticalAlignment",
         [](AnyLabel& label, int side) { label.setVerticalAlignment(engine::VerticalAlignment(side)); }},
        {Size, "dimensions", [](AnyLabel& label, engine::Size size) { label.setDimensions(size.width, size.height); }},
        {Check, "enableWrap", [](AnyLabel& label, bool on) { label.enableWrap(on); }},
    };
    setters.insert(setters.end(), more.begin(), more.end());
    return setters;
}

/// The record of version 2 wins, in either order.
template <class AnyLabel>
PropertySetter localizationSetter() {
    return {Localization, "localization", [](AnyLabel& label, const LocalizationModel& model) {
                label.setLocalizationModel(model);
                // The model is stored in any case, but the key is used only while no localized
                // version 2 is on the label. Coming first, this key is shown until version 2
                // replaces it.
                if (model.isLocalized && !label.getLocalizationModelV2().isLocalized)
                    label.setLocalizationString(model.key);
            }};
}

}  // namespace

const PropertyTable& LabelLoader::getProperties() const {
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     labelSetters<LocalizedLabel>({localizationSetter<LocalizedLabel>()}));
    return table;
}

const PropertyTable& LabelBMFontLoader::getProperties() const {
    // The entries with empty bodies keep old properties known: they are found and count as
    // applied, but change nothing. Removing one would make its name unknown to this table.
    static const PropertyTable table(
        &LabelLoader::getProperties(),
        {
            {FntFile, "fntFile", &LocalizedLabel::setDefaultFont},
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
    // A name listed as SeparatorCheck ends here without its setter being run, which is enough for
    // "isOptimized". Any other is passed on as an ordinary Check, so "enableWrap" written as a
    // separator check still reaches the entry listed under Check.
    if (!getProperties().find(SeparatorCheck, place.name)) onHandlePropTypeCheck(place, on);
}

void LabelTTFLoader::onHandlePropTypeFontTTF(const PropertyPlace& place, const std::string& font) {
    auto* label = dynamic_cast<Label*>(place.node);
    // Handles just "fontName" on a Label; other names and nodes take the usual way through the
    // base loader.
    if (!label || place.name != "fontName") return LabelLoader::onHandlePropTypeFontTTF(place, font);
    // Remembered for the size that follows: onHandlePropTypeFloatScale() has no font name to test
    // and relies on this answer.
    _isFontFile = engine::Files::get().isFile(font);
    if (!_isFontFile) return label->setSystemFontName(font);
    // Works on a copy of the whole configuration, so size and other settings survive the change of
    // font; nothing reaches the label until the copy is set.
    engine::TtfConfig config = label->getTTFConfig();
    config.fontFilePath = font;
    label->setTTFConfig(config);
}

void LabelTTFLoader::onHandlePropTypeFloatScale(const PropertyPlace& place, float size) {
    auto* label = dynamic_cast<Label*>(place.node);
    if (!label || place.name != "fontSize") return LabelLoader::onHandlePropTypeFloatScale(place, size);
    // A system font and a font file keep their sizes in different places. The name has to be
    // applied before the size, or the size goes where the previous "fontName" pointed, which at
    // the start is the system font.
    if (!_isFontFile) return label->setSystemFontSize(size);
    engine::TtfConfig config = label->getTTFConfig();
    config.fontSize = size;
    label->setTTFConfig(config);
}

// ---- Labels of several layers

engine::Node* VornLabelLoader::createNode(engine::Node*, VORNReader*) {
    return VornLabel::create();
}

const PropertyTable& VornLabelLoader::getProperties() const {
    // Extends NodeLoader's table rather than LabelLoader's, whose setters are made for
    // LocalizedLabel; labelSetters<VornLabel> supplies the common ones for this class. The older
    // "localization" record isn't among them.
    static const PropertyTable table(&NodeLoader::getProperties(),
                                     labelSetters<VornLabel>({
                                         {FntFile, "frontBMFntFile", &VornLabel::setFrontBMFontFilePath},
                                         {FntFile, "backBMFntFile", &VornLabel::setBackBMFontFilePath},
                                         {Float, "lineSpace", &VornLabel::setLineSpacing},
                                         {Color3, "frontColor", &VornLabel::setFrontColor},
                                         {Color3, "backColor", &VornLabel::setBackColor},
                                         {Byte, "frontOpacity", &VornLabel::setFrontOpacity},
                                         {Byte, "backOpacity", &VornLabel::setBackOpacity},
                                         {FontI18n, "frontFontI18n", &VornLabel::setFrontLocalizationFonts},
                                         {FontI18n, "backFontI18n", &VornLabel::setBackLocalizationFonts},
                                     }));
    return table;
}

void VornLabelLoader::onHandlePropTypeColor3(const PropertyPlace& place, engine::Color3B color) {
    // Stopped before NodeLoader can see it and reported as unexpected. Other names, such as
    // "frontColor", go on as usual.
    if (place.name == "color") return onUnexpectedProperty(place);
    NodeLoader::onHandlePropTypeColor3(place, color);
}

namespace {

/// Layers that aren't there are left alone.
PropertySetter layerColorSetter(std::string_view name, size_t layer) {
    return {Color3, name, [layer](LabelPlus& label, engine::Color3B color) {
                // The layer is looked up when the value is applied, not when the table is built. A
                // colour for a missing layer is dropped, not kept for later.
                if (engine::Node* there = label.getLabel(layer)) there->setColor(color);
            }};
}

// `layer` counts from 0 and matches the number in the name: "opacity_2" goes to getLabel(2). The
// name is kept as a view, so pass a literal.
PropertySetter layerOpacitySetter(std::string_view name, size_t layer) {
    return {Byte, name, [layer](LabelPlus& label, uint8_t opacity) {
                if (engine::Node* there = label.getLabel(layer)) there->setOpacity(opacity);
            }};
}

}  // namespace

const PropertyTable& LabelPlusLoader::getProperties() const {
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        labelSetters<LabelPlus>({
            localizationSetter<LabelPlus>(),
            {FntFile, "fntFile", &LabelPlus::setDefaultFont},
            {LabelConfig, "labelConfig", &LabelPlus::setLabelConfigs},
            {VORNNodeProperty::FontOptConfig, "fontOptConfig", &LabelPlus::setFontOptConfig},
            {FontI18n, "fontI18n", &LabelPlus::setLocalizationFonts},
            {Float, "lineSpace", &LabelPlus::setLineSpacing},
            layerColorSetter("color_0", 0),
            layerColorSetter("color_1", 1),
            layerColorSetter("color_2", 2),
            layerColorSetter("color_3", 3),
            layerOpacitySetter("opacity_0", 0),
            layerOpacitySetter("opacity_1", 1),
            layerOpacitySetter("opacity_2", 2),
            layerOpacitySetter("opacity_3", 3),
        }));
    return table;
}

const PropertyTable& SpriteI18nLoader::getProperties() const {
    static const PropertyTable table(&SpriteLoader::getProperties(),
                                     {{SpriteFrameI18n, "spriteFrameI18n",
                                       [](SpriteI18n& sprite, const engine::Value::Map& frames, VORNReader& reader) {
                                           // The map has to be stored first, because findFrame()
                                           // asks the sprite itself which sheet and frame to use.
                                           sprite.setSpriteFrameI18n(frames);
                                           const auto [sheet, frame] = sprite.findFrame();
                                           // With no frame name found, the sprite keeps the
                                           // picture it has, perhaps one set by an ordinary sprite
                                           // property.
                                           if (!frame.empty())
                                               sprite.setSpriteFrame(reader.getSpriteFrameByName(frame, sheet, false));
                                       }}});
    return table;
}

}  // namespace drovik
