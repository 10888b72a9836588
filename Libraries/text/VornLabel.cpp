/*
 * Builds one label out of two LocalizedLabel children and passes text and layout on to both.
 * Changes to both layers that can alter the size go through changeBoth, which measures afterwards;
 * font changes reach one layer and measure too. The layers exist only after init, and the methods
 * use them without a check, so create has to come first.
 */
#include "text/VornLabel.h"

VornLabel* VornLabel::create() {
    return engine::create<VornLabel>(&VornLabel::init);
}

bool VornLabel::init() {
    if (!Node::init()) return false;
    const auto addLayer = [this](int z) {
        LocalizedLabel* label = LocalizedLabel::create();
        label->setIgnoreAnchorPointForPosition(true);
        addChild(label, z);
        return label;
    };
    // The lower z puts the back layer behind the front one.
    _back = addLayer(1);
    _front = addLayer(2);
    return true;
}

// Defined here and not in the header, so only code in this file can call it.
template <class Change>
void VornLabel::changeBoth(Change change) {
    // The measuring has to come last, because it reads the sizes that the change has just given
    // the layers.
    change(*_front);
    change(*_back);
    _updateContentSize();
}

void VornLabel::_updateContentSize() {
    const engine::Size &front = _front->getContentSize(), &back = _back->getContentSize();
    // Width and height are compared separately: a front of 100 x 40 over a back of 120 x 30 gives
    // 120 x 40.
    setContentSize({std::max(front.width, back.width), std::max(front.height, back.height)});
}

void VornLabel::setString(const std::string& text) {
    changeBoth([&](LocalizedLabel& label) { label.setString(text); });
}

void VornLabel::setLocalizationString(const std::string& text) {
    changeBoth([&](LocalizedLabel& label) { label.setLocalizationString(text); });
}

void VornLabel::updatePlaceHolderContent(const std::string& first, const std::string& second, const std::string& third,
                                         const std::string& fourth) {
    for (LocalizedLabel* label : {_front.get(), _back.get()})
        label->updatePlaceHolderContent(first, second, third, fourth);
}

void VornLabel::setLocalizationModelV2(const LocalizationModelV2& model) {
    changeBoth([&](LocalizedLabel& label) { label.setLocalizationModelV2(model); });
}

const LocalizationModel& VornLabel::getLocalizationModel() const {
    // Static, so that the returned reference stays valid after the call. It stays empty, as
    // setLocalizationModel drops what it is given.
    static const LocalizationModel none;
    return none;
}

void VornLabel::setDimensions(float width, float height) {
    changeBoth([&](LocalizedLabel& label) { label.setDimensions(width, height); });
}

void VornLabel::setHorizontalAlignment(engine::HorizontalAlignment alignment) {
    changeBoth([&](LocalizedLabel& label) { label.setHorizontalAlignment(alignment); });
}

void VornLabel::setVerticalAlignment(engine::VerticalAlignment alignment) {
    changeBoth([&](LocalizedLabel& label) { label.setVerticalAlignment(alignment); });
}

void VornLabel::enableWrap(bool enabled) {
    changeBoth([&](LocalizedLabel& label) { label.enableWrap(enabled); });
}

void VornLabel::setLineSpacing(float spacing) {
    changeBoth([&](LocalizedLabel& label) { label.setLineSpacing(spacing); });
}

void VornLabel::setBlendFunc(engine::BlendFunc blend) {
    changeBoth([&](LocalizedLabel& label) { label.setBlendFunc(blend); });
}

void VornLabel::setFont(LocalizedLabel& label, const std::string& file) {
    label.setDefaultFont(file);
    _updateContentSize();
}

void VornLabel::setFonts(LocalizedLabel& label, const LocalizationFonts& fonts) {
    label.setLocalizationFonts(fonts);
    _updateContentSize();
}
