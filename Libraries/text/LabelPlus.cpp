/*
 * Draws one text as a stack of labels, each layer with its own font, colour, opacity and offset.
 * Text and localization settings go to all layers alike, and the first layer serves as the model
 * for new ones. A change of localization model, font option or language ends in _updateOptFont,
 * which may hide all but the first layer and then measures again. The size is worked out from the
 * visible layers whenever it is asked for and before each visit.
 */
#include "text/LabelPlus.h"

#include <algorithm>

#include "text/LabelI18nComponent.h"

LabelPlus* LabelPlus::create() {
    return engine::create<LabelPlus>(&LabelPlus::init);
}

bool LabelPlus::init() {
    if (!Node::init()) return false;
    addLabel(true);
    // The callback can hold `this`, as the component belongs to this very node.
    LabelI18nComponent::add(*this, [this] { _updateOptFont(); });
    return true;
}

// ---- Layers

void LabelPlus::addLabel(bool sync) {
    addLabel(LocalizedLabel::create(), sync);
}

void LabelPlus::addLabel(LocalizedLabel* label, bool sync) {
    if (!label || _labels.size() >= MaxLayers) return;
    if (sync && !_labels.empty()) _SyncProperties(*label);
    _labels.emplace_back(label);
    label->setIgnoreAnchorPointForPosition(true);
    addChild(label);
    orderLayers();
}

// Font, colour, opacity and position are left out, since these set the layers apart;
// setLabelConfigs fills them in. The list must not be empty.
void LabelPlus::_SyncProperties(LocalizedLabel& label) const {
    const LocalizedLabel& first = *_labels.front();
    label.setBlendFunc(first.getBlendFunc());
    label.setDimensions(first.getDimensions().width, first.getDimensions().height);
    label.setHorizontalAlignment(first.getHorizontalAlignment());
    label.setVerticalAlignment(first.getVerticalAlignment());
    label.setString(first.getString());
    label.enableWrap(first.isWrapEnabled());
    label.setLocalizationModel(first.getLocalizationModel());
    label.setLocalizationModelV2(first.getLocalizationModelV2());
    label.setLineSpacing(first.getLineSpacing());
    label.setFontOptConfig(first.getFontOptConfig());
}

void LabelPlus::removeLabel(const LocalizedLabel* label) {
    const auto found = std::ranges::find(_labels, label, &engine::RefPtr<LocalizedLabel>::get);
    if (found != _labels.end()) removeLabel(size_t(found - _labels.begin()));
}

void LabelPlus::removeLabel(size_t index) {
    // One layer has to stay, because other methods use `_labels.front()` unchecked.
    if (index >= _labels.size() || _labels.size() < 2) return;
    removeChild(_labels[index].get());
    _labels.erase(_labels.begin() + ptrdiff_t(index));
    orderLayers();
}

void LabelPlus::moveLabelTo(int from, int to) {
    const int count = int(_labels.size());
    if (from < 0 || to < 0 || from >= count || to >= count) return;
    // This copy keeps the label alive through the erase. `to` is the place in the finished list:
    // moving 0 to 2 in A, B, C gives B, C, A.
    const auto label = _labels[size_t(from)];
    _labels.erase(_labels.begin() + from);
    _labels.insert(_labels.begin() + to, label);
    orderLayers();
}

void LabelPlus::orderLayers() {
    // The first layer gets the highest order and so is drawn over the others.
    for (size_t i = 0; i < _labels.size(); ++i) _labels[i]->setLocalZOrder(int(MaxLayers - i));
}

LocalizedLabel* LabelPlus::getLabel(size_t index) const {
    return index < _labels.size() ? _labels[index].get() : nullptr;
}

void LabelPlus::setOffset(engine::Vec2 offset, size_t index) {
    if (LocalizedLabel* label = getLabel(index)) label->setPosition(offset);
}

engine::Vec2 LabelPlus::getOffset(size_t index) const {
    const LocalizedLabel* label = getLabel(index);
    return label ? label->getPosition() : engine::Vec2();
}

void LabelPlus::setLabelConfigs(const std::vector<STLabelConfig>& configs) {
    // Cut to MaxLayers, as addLabel refuses more and the loop that adds layers would never end.
    const size_t count = std::min(configs.size(), MaxLayers);
    if (count == 0) return;
    while (_labels.size() < count) addLabel(true);
    while (_labels.size() > count) removeLabel(_labels.size() - 1);
    for (size_t i = 0; i < count; ++i) {
        const STLabelConfig& config = configs[i];
        _labels[i]->setDefaultFont(config.fntFile);
        _labels[i]->setLocalizationFonts(config.fontI18n);
        _labels[i]->setColor(config.fontColor);
        _labels[i]->setOpacity(config.opacity);
        _labels[i]->setPosition(config.offset);
    }
    _updateOptFont();
}

// The offsets are the present positions, which updateContentSize may have shifted from those that
// were set.
std::vector<STLabelConfig> LabelPlus::getLabelConfigs() const {
    std::vector<STLabelConfig> configs;
    for (const auto& label : _labels)
        configs.push_back({label->getDefaultFont(), label->getLocalizationFonts(), label->getColor(),
                           label->getOpacity(), label->getPosition()});
    return configs;
}

// ---- Of all layers

void LabelPlus::setString(const std::string& text) {
    forAll(&LocalizedLabel::setString, text);
}

void LabelPlus::setLocalizationString(const std::string& text) {
    forAll(&LocalizedLabel::setLocalizationString, text);
}

void LabelPlus::updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                         const std::string& fourth) {
    forAll(&LocalizedLabel::updatePlaceHolderContent, first, second, third, fourth);
}

void LabelPlus::setFontOptConfig(const FontOptConfig& config) {
    forAll(&LocalizedLabel::setFontOptConfig, config);
    _updateOptFont();
}

void LabelPlus::setLocalizationModel(const LocalizationModel& model) {
    forAll(&LocalizedLabel::setLocalizationModel, model);
    _updateOptFont();
}

void LabelPlus::setLocalizationModelV2(const LocalizationModelV2& model) {
    forAll(&LocalizedLabel::setLocalizationModelV2, model);
    _updateOptFont();
}

void LabelPlus::_updateOptFont() {
    const bool alone =
        LocalizationMgrV2::getInstance().getIsUseOptiomizationFont(getLocalizationModelV2(), getLocalizationModel());
    // Hidden layers stay in the list and still get text and settings, so they are up to date when
    // they are shown again.
    for (const auto& label : _labels) label->setVisible(!alone || label == _labels.front());
    updateContentSize();
}

// ---- Size

const engine::Size& LabelPlus::getContentSize() const {
    // A layer can change without this node noticing, for instance through getLabel, so the stored
    // size is refreshed here although the method is const.
    const_cast<LabelPlus*>(this)->updateContentSize();
    return _contentSize;
}

void LabelPlus::updateContentSize() {
    engine::Rect all;
    bool isFirst = true;
    for (const auto& label : _labels) {
        if (!label->isVisible()) continue;
        const engine::Rect box = label->getBoundingBox();
        // The first box is taken as it is; uniting it with the empty starting rectangle at (0, 0)
        // could stretch the result.
        all = std::exchange(isFirst, false) ? box : all.united(box);
    }
    // Moves the layers so that their common box starts at (0, 0). Boxes that start at (0, 0) and
    // (-2, -3) have the common origin (-2, -3), which puts them at (2, 3) and (0, 0). Hidden
    // layers move too and so keep their distance from the rest.
    if (all.origin != engine::Vec2())
        for (const auto& label : _labels) label->setPosition(label->getPosition() - all.origin);
    if (all.size != _contentSize) setContentSize(all.size);
}

void LabelPlus::visit(engine::Renderer& renderer, const engine::Mat4& parentTransform, uint32_t parentFlags) {
    updateContentSize();
    Node::visit(renderer, parentTransform, parentFlags);
}
