/*
 * Keeps a label's text, font and merged font in step with its key and language. The setters of
 * records and fonts store their value and call `updateStringAndFont`, which picks the font where
 * the label manages it and ends in `setString`. That remembers the text as template, may switch to
 * a system font, and lets `followMerge` swap the bitmap font for a merged one. A change of
 * language takes the same path and then fills the place-holders again.
 */
#include "text/LocalizedLabel.h"

#include "engine/files/Files.h"
#include "text/LabelI18nComponent.h"
#include "text/Script.h"
#include "text/arabic/CArabicTransformer.h"
#include "text/batching/TexBatchService.h"
#include "text/batching/VornBatchProtocol.h"

LocalizedLabel* LocalizedLabel::create() {
    return engine::create<LocalizedLabel>();
}

LocalizedLabel::LocalizedLabel() {
    LabelI18nComponent::add(*this, [this] { onLanguageChanged(); });
}

// ---- Text

void LocalizedLabel::setLocalizationString(const std::string& text) {
    _localizationString = text;
    updateStringAndFont();
}

void LocalizedLabel::updatePlaceHolderContent(const std::string& first, const std::string& second,
                                              const std::string& third, const std::string& fourth) {
    _placeHolderContents = {first, second, third, fourth};
    fillPlaceHolders();
}

void LocalizedLabel::fillPlaceHolders() {
    // Starts from the template, since the shown text has lost its markers. "Level #!1" with "5"
    // shows "Level 5", and a later call with "6" still finds "#!1". Only the first place of each
    // marker is filled.
    std::string text = _templateText;
    for (size_t i = 0; i < _placeHolderContents->size(); ++i) {
        const std::string marker = "#!" + std::to_string(i + 1);
        const size_t place = text.find(marker);
        if (place != text.npos) text.replace(place, marker.size(), getLocalizationString((*_placeHolderContents)[i]));
    }
    // Keeps `setString` from storing the filled text as the new template.
    _holdTemplate = true;
    setString(text);
    _holdTemplate = false;
}

void LocalizedLabel::setString(const std::string& text) {
    if (text == getString()) return;
    if (!_holdTemplate) _templateText = text;
    engine::Label::setString(text);
    followMerge();

    const Script script = findScript(_points);
    // Set before the return below, because Arabic in a bitmap font needs joining and arranging as
    // well.
    _isArabic = script == Script::Arabic;
    if (script == Script::Other || !getBMFontFilePath().empty()) return;
    // Carries the size of the font file over, so that the system font draws equally large.
    if (getKind() == Kind::Ttf && engine::Files::get().isFile(getTTFConfig().fontFilePath))
        setSystemFontSize(getTTFConfig().fontSize);
    setSystemFontName(getSystemFontName().empty() ? "Helvetica" : getSystemFontName());
}

void LocalizedLabel::shapeForMeasuring(std::u32string& text) const {
    if (_isArabic) CArabicTransformer::joinInPlace(text);
}

void LocalizedLabel::arrangeLine(std::u32string& line) const {
    if (_isArabic) CArabicTransformer::transformLine(line);
}

std::string LocalizedLabel::getLocalizationString(const std::string& key) const {
    if (_localizationModelV2.isLocalized) {
        const std::string text = LocalizationMgrV2::getInstance().getString(key, _localizationModelV2);
        // An answer equal to the key counts as not found, and the other manager is asked next.
        if (text != key) return text;
    }
    return LocalizationMgr::getInstance().getString(key, _localizationModel);
}

void LocalizedLabel::onLanguageChanged() {
    if (!_localizationModelV2.isLocalized && !_localizationModel.isLocalized) return;
    updateStringAndFont();
    // Comes after the update, which has just stored the new language's text, markers included, as
    // the template. The other way round, the unfilled text would replace the filled one.
    if (_placeHolderContents) fillPlaceHolders();
}

// ---- Records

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
    _fontManaged = true;
    updateStringAndFont();
}

void LocalizedLabel::setFontOptConfig(const FontOptConfig& config) {
    _fontOptConfig = config;
    updateStringAndFont();
}

void LocalizedLabel::setDefaultFont(const std::string& file) {
    _defaultFont = file;
    _fontManaged = true;
    updateStringAndFont();
}

// ---- Font

void LocalizedLabel::updateStringAndFont() {
    if (!_fontManaged) return setString(getLocalizationString(_localizationString));
    if (!LocalizationMgrV2::getInstance().getIsUseOptiomizationFont(_localizationModelV2, _localizationModel)) {
        // The option font has to go first: `chooseTextAndFont` looks at the current kind of font
        // and may set a bitmap font, which a later restore would override.
        leaveOptionFont();
        return setString(chooseTextAndFont());
    }
    useOptionFont();
    setString(getLocalizationString(_localizationString));
}

std::string LocalizedLabel::chooseTextAndFont() {
    // Without fonts by language or a language file there is nothing to pair, so the default font
    // is used.
    if (_localizationFonts.fonts.empty() || !_localizationModelV2.isLocalized || _localizationModelV2.lanFile.empty()) {
        useBitmapFont(_defaultFont);
        return getLocalizationString(_localizationString);
    }
    std::string text, font;
    const bool isKey = LocalizationMgrV2::getInstance().getStringAndFont(
        _localizationString, _localizationModelV2, _localizationModel, _localizationFonts, text, font);
    // A text that is no key, such as a number, stays in the font of the texts before it.
    if (isKey || getKind() != Kind::BitmapFont) useBitmapFont(font.empty() ? _defaultFont : font);
    return text;
}

void LocalizedLabel::useOptionFont() {
    // Saved only on the way in. On a second call the label already has the option settings, and
    // saving those would lose the original ones.
    if (!_plainFont)
        _plainFont = {getKind(),           getTTFConfig(), getSystemFontName(),
                      getSystemFontSize(), getTextColor(), getOutlineColor()};
    const FontOptConfig& option = _fontOptConfig;
    setSystemFontSize(option.fontSize);
    setSystemFontName(option.fontTTF);
    setTextColor(option.textColor);
    enableOutline(option.outlineColor, std::max(option.outlineSize, 0));
    // Comes last because it reads the outline size set just above. If the file doesn't exist, the
    // system font of that name stays.
    if (engine::Files::get().isFile(option.fontTTF)) setTTFConfig({option.fontTTF, option.fontSize, getOutlineSize()});
}

void LocalizedLabel::leaveOptionFont() {
    if (!_plainFont) return;
    // Empties the record, so another call does nothing and the next option language saves afresh.
    const PlainFont plain = *std::exchange(_plainFont, std::nullopt);
    setTextColor(plain.textColor);
    enableOutline(plain.outlineColor, plain.ttf.outlineSize);
    setSystemFontSize(plain.systemFontSize);
    setSystemFontName(plain.systemFont);
    setTTFConfig(plain.ttf);
    // Written last, over whatever kind the setters above have left.
    _kind = plain.kind;
}

void LocalizedLabel::useBitmapFont(const std::string& file) {
    // Compares with the font that was asked for, not the one in use: while a merged font stands in
    // for "a.fnt", asking for "a.fnt" again changes nothing.
    if (file.empty() || (getKind() == Kind::BitmapFont && file == _unmergedFont)) return;
    // Layout and colour are read before the change of font and set again after it, so they survive
    // it.
    const engine::Size dimensions = getDimensions();
    const auto horizontal = getHorizontalAlignment();
    const auto vertical = getVerticalAlignment();
    const engine::Color3B color = getColor();
    setBMFontFilePath(file);
    setDimensions(dimensions.width, dimensions.height);
    setHorizontalAlignment(horizontal);
    setVerticalAlignment(vertical);
    setColor(color);
}

// ---- Merged letters

bool LocalizedLabel::setBMFontFilePath(const std::string& file, engine::Vec2 imageOffset, float size) {
    if (!engine::Label::setBMFontFilePath(file, imageOffset, size)) return false;
    // A font with an image offset is never swapped for a merged one; the empty name makes
    // `followMerge` return.
    _unmergedFont = imageOffset == engine::Vec2() ? file : "";
    followMerge();
    return true;
}

void LocalizedLabel::updateLabelWithBatchEnd() {
    markFontDirty();
    followMerge();
}

void LocalizedLabel::followMerge() {
    if (getKind() != Kind::BitmapFont || _unmergedFont.empty()) return;
    const std::string font = findMergedFont();
    // Calls the base directly. The override would record the merged font as the one that was set
    // and come back here.
    if (font != getBMFontFilePath()) engine::Label::setBMFontFilePath(font, {}, getBMFontSize());
}

std::string LocalizedLabel::findMergedFont() const {
    const std::string areaId = VornBatchProtocol::getMergeID(this);
    if (areaId.empty()) return _unmergedFont;
    mtp::TexBatchService& service = mtp::TexBatchService::getInstance();
    // Asks for the merge only once per area. Until its result is there, the label keeps its own
    // font; `updateLabelWithBatchEnd` leads here again.
    if (service.getMergeResult(areaId).status == mtp::ResponseMergeResult::NotRequested) service.requestMerge(areaId);
    const mtp::ResponseMergeFnt merged = service.getMergeResultOfFnt(areaId, _unmergedFont, getString());
    return merged.ok ? merged.newFntName : _unmergedFont;
}
