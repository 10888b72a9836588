/*
 * Shows a picture chosen by language. The setter only stores the frames; updateFrame, which init
 * hands to a LabelI18nComponent, has them resolved by findFrame and then loads either a picture
 * file or a frame out of a sheet.
 */
#include "text/SpriteI18n.h"

#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "text/LabelI18nComponent.h"

SpriteI18n* SpriteI18n::create() {
    return engine::create<SpriteI18n>(&SpriteI18n::init);
}

bool SpriteI18n::init() {
    if (!Sprite::init()) return false;
    LabelI18nComponent::add(*this, [this] { updateFrame(); });
    return true;
}

SpriteI18n::Place SpriteI18n::findFrame() const {
    const engine::Value& place = LocalizationMgrV2::getInstance().getLocalizationContent(_spriteFrameI18n);
    // Anything but a pair counts as no picture, and updateFrame then leaves the sprite as it is.
    if (place.asList().size() != 2) return {};
    const std::string sheet = place[size_t(0)].asString();
    return {sheet == "Use regular file" ? "" : sheet, place[size_t(1)].asString()};
}

void SpriteI18n::updateFrame() {
    const auto [sheet, frame] = findFrame();
    if (frame.empty()) return;
    if (sheet.empty()) {
        setSpriteFrame(engine::SpriteFrame::create(engine::TextureCache::get().addImage(frame)));
    } else {
        // The sheets of several languages have frames of the same name.
        engine::SpriteFrameCache::get().addSheet(sheet);
        setSpriteFrame(engine::SpriteFrameCache::get().getFrame(frame, {sheet}));
    }
}
