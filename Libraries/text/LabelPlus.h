#pragma once

#include <vector>

#include "text/LocalizedLabel.h"

/// One text drawn in one to four layers, the first on top, each with a font, a colour and an offset of its own.
///
/// The lower left corner of all visible layers together is the node's own. In an option language the first layer shows
/// alone.
class LabelPlus : public engine::Node, public TakesText, public engine::ShowsText {
public:
    static constexpr size_t MaxLayers = 4;

    /// With one layer.
    static LabelPlus* create();
    bool init() override;

    // ---- Layers

    /// A new layer takes over the settings of the first one when `sync` is on. A fifth layer isn't added.
    void addLabel(bool sync);
    void addLabel(LocalizedLabel* label, bool sync);
    /// The last layer stays.
    void removeLabel(const LocalizedLabel* label);
    void removeLabel(size_t index);
    void moveLabelTo(int from, int to);

    size_t getLabelCount() const { return _labels.size(); }
    /// Null when there is no such layer.
    LocalizedLabel* getLabel(size_t index) const;

    void setOffset(engine::Vec2 offset, size_t index);
    engine::Vec2 getOffset(size_t index) const;

    /// As many layers as there are configurations; four count, and none changes nothing.
    void setLabelConfigs(const std::vector<STLabelConfig>& configs);
    std::vector<STLabelConfig> getLabelConfigs() const;

    // ---- Of all layers

    void setString(const std::string& text) override;
    const std::string& getString() const override { return _labels.front()->getString(); }
    void setLocalizationString(const std::string& text) override;
    void updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                  const std::string& fourth) override;

    void setFontOptConfig(const FontOptConfig& config);
    const FontOptConfig& getFontOptConfig() const { return _labels.front()->getFontOptConfig(); }
    void setLocalizationModel(const LocalizationModel& model);
    const LocalizationModel& getLocalizationModel() const { return _labels.front()->getLocalizationModel(); }
    void setLocalizationModelV2(const LocalizationModelV2& model);
    const LocalizationModelV2& getLocalizationModelV2() const { return _labels.front()->getLocalizationModelV2(); }

    void setDefaultFont(const std::string& file) { forAll(&LocalizedLabel::setDefaultFont, file); }
    void setLocalizationFonts(const LocalizationFonts& fonts) { forAll(&LocalizedLabel::setLocalizationFonts, fonts); }
    void setDimensions(float width, float height) { forAll(&LocalizedLabel::setDimensions, width, height); }
    void setHorizontalAlignment(engine::HorizontalAlignment side) {
        forAll(&LocalizedLabel::setHorizontalAlignment, side);
    }
    void setVerticalAlignment(engine::VerticalAlignment side) { forAll(&LocalizedLabel::setVerticalAlignment, side); }
    void enableWrap(bool enabled) { forAll(&LocalizedLabel::enableWrap, enabled); }
    void setLineSpacing(float spacing) { forAll(&LocalizedLabel::setLineSpacing, spacing); }
    void setBlendFunc(engine::BlendFunc blend) { forAll(&LocalizedLabel::setBlendFunc, blend); }

    // ---- Size

    /// Measured anew each time, since layers change by themselves.
    const engine::Size& getContentSize() const override;
    void updateContentSize();
    void visit(engine::Renderer& renderer, const engine::Mat4& parentTransform, uint32_t parentFlags) override;

private:
    template <class Base, class... Parameters, class... Values>
    void forAll(void (Base::*set)(Parameters...), const Values&... values) {
        for (const auto& label : _labels) (label.get()->*set)(values...);
    }
    void _SyncProperties(LocalizedLabel& label) const;
    void _updateOptFont();
    void orderLayers();

    std::vector<engine::RefPtr<LocalizedLabel>> _labels;
};
