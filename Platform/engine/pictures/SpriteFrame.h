#pragma once

#include <string>
#include <string_view>

#include "engine/pictures/Texture.h"
#include "engine/values/Geometry.h"
#include "engine/values/Ref.h"

namespace engine {

/// A picture inside a texture, perhaps without its empty edges, perhaps turned by a quarter.
class SpriteFrame : public Ref {
public:
    /// A whole texture, or the whole picture of a file. Null without one.
    static SpriteFrame* create(Texture* texture);
    static SpriteFrame* create(std::string_view file);

    static SpriteFrame* create(Texture* texture, const Rect& rect);

    /// `rect` has the size of the upright picture. `rotated` says that it lies in the texture turned clockwise.
    /// `offset` leads from the middle of the untrimmed picture to the middle of what is left of it.
    static SpriteFrame* create(Texture* texture, const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);

    Texture* getTexture() const { return _texture.get(); }
    const Rect& getRect() const { return _rect; }
    const Rect& getRectInPixels() const { return _rect; }
    bool isRotated() const { return _rotated; }
    Vec2 getOffset() const { return _offset; }
    const Size& getOriginalSize() const { return _originalSize; }

    /// Its name in the frame cache, and the sheet that it came from. Empty for a picture of its own.
    const std::string& getName() const { return _name; }
    void setName(std::string_view name) { _name = name; }
    const std::string& getSheet() const { return _sheet; }
    void setSheet(std::string_view sheet) { _sheet = sheet; }

private:
    RefPtr<Texture> _texture;
    Rect _rect;
    bool _rotated = false;
    Vec2 _offset;
    Size _originalSize;
    std::string _name, _sheet;
};

}  // namespace engine
