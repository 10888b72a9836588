#pragma once

#include "engine/sprites/Sprite.h"
#include "engine/values/Value.h"

/// A picture that changes with the player's language.
class SpriteI18n : public engine::Sprite {
public:
    static SpriteI18n* create();
    bool init() override;

    /// By language: a list of sheet and frame. A sheet "" or "Use regular file" says that the frame is a picture file.
    void setSpriteFrameI18n(const engine::Value::Map& frames) { _spriteFrameI18n = frames; }
    const engine::Value::Map& getSpriteFrameI18n() const { return _spriteFrameI18n; }

    /// The sheet and frame of the current language; both are empty when there is none.
    struct Place {
        std::string sheet, frame;
    };
    Place findFrame() const;

private:
    void updateFrame();

    engine::Value::Map _spriteFrameI18n;
};
