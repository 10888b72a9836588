/*
 * Pairs a front and a back label that share text and layout, while each keeps its own fonts,
 * colour and opacity. Shared values are written to both layers and read back from the front one.
 * What can change a layer's size is followed by a new measuring, and colour and opacity go
 * straight to their layer. Even the getters dereference the layers, so init must have succeeded
 * before any of them is called.
 */
#pragma once

#include "text/LocalizedLabel.h"

/// A text drawn twice, so that a second font can give it an outline or a shadow. Its size is that of the larger layer.
/// It is measured whenever something is set, not when the language changes.
class VornLabel : public engine::Node, public TakesText, public engine::ShowsText {
public:
    static VornLabel* create();
    bool init() override;

    // ---- Of both layers

    void setString(const std::string& text) override;
    // The front can answer for both, since setString writes the same text to each layer.
    const std::string& getString() const override { return _front->getString(); }
    void setLocalizationString(const std::string& text) override;
    void updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                  const std::string& fourth) override;

    void setLocalizationModelV2(const LocalizationModelV2& model);
    const LocalizationModelV2& getLocalizationModelV2() const { return _front->getLocalizationModelV2(); }
    /// This label knows language files only.
    void setLocalizationModel(const LocalizationModel&) {}
    const LocalizationModel& getLocalizationModel() const;

    void setDimensions(float width, float height);
    // The box that was set, which is not the measured content size that _updateContentSize gives
    // this node.
    engine::Size getDimensions() const { return _front->getDimensions(); }
    void setHorizontalAlignment(engine::HorizontalAlignment alignment);
    engine::HorizontalAlignment getHorizontalAlignment() const { return _front->getHorizontalAlignment(); }
    void setVerticalAlignment(engine::VerticalAlignment alignment);
    engine::VerticalAlignment getVerticalAlignment() const { return _front->getVerticalAlignment(); }
    void enableWrap(bool enabled);
    bool isWrapEnabled() const { return _front->isWrapEnabled(); }
    void setLineSpacing(float spacing);
    float getLineSpacing() const { return _front->getLineSpacing(); }
    void setBlendFunc(engine::BlendFunc blend);
    engine::BlendFunc getBlendFunc() const { return _front->getBlendFunc(); }

    // ---- Of one layer

    void setFrontBMFontFilePath(const std::string& file) { setFont(*_front, file); }
    // Goes through setFont because another font changes the layer's size, and with it perhaps that
    // of the whole label.
    void setBackBMFontFilePath(const std::string& file) { setFont(*_back, file); }
    const std::string& getFrontBMFontFilePath() const { return _front->getDefaultFont(); }
    const std::string& getBackBMFontFilePath() const { return _back->getDefaultFont(); }
    void setFrontLocalizationFonts(const LocalizationFonts& fonts) { setFonts(*_front, fonts); }
    void setBackLocalizationFonts(const LocalizationFonts& fonts) { setFonts(*_back, fonts); }
    const LocalizationFonts& getFrontLocalizationFonts() const { return _front->getLocalizationFonts(); }
    const LocalizationFonts& getBackLocalizationFonts() const { return _back->getLocalizationFonts(); }

    // Nothing is measured here, since a colour leaves the layout alone.
    void setFrontColor(engine::Color3B color) { _front->setColor(color); }
    void setBackColor(engine::Color3B color) { _back->setColor(color); }
    engine::Color3B getFrontColor() const { return _front->getColor(); }
    engine::Color3B getBackColor() const { return _back->getColor(); }
    void setFrontOpacity(uint8_t opacity) { _front->setOpacity(opacity); }
    // The opacity has no part in the measuring: a back layer at 0 still counts towards the content
    // size.
    void setBackOpacity(uint8_t opacity) { _back->setOpacity(opacity); }
    uint8_t getFrontOpacity() const { return _front->getOpacity(); }
    uint8_t getBackOpacity() const { return _back->getOpacity(); }

private:
    template <class Change>
    void changeBoth(Change change);
    // The label must be one of the two layers, as the measuring afterwards looks at no others.
    void setFont(LocalizedLabel& label, const std::string& file);
    void setFonts(LocalizedLabel& label, const LocalizationFonts& fonts);
    // Whoever changes the text, font or layout of a layer without changeBoth has to call this
    // afterwards, or the node keeps its old size.
    void _updateContentSize();

    // Null until init has made them. Both are also children of this node.
    engine::RefPtr<LocalizedLabel> _front, _back;
};
