#pragma once

#include <vector>

#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/sprites/Mirror.h"

namespace engine {

/// Stretches a picture to any size and keeps its corners as they are.
class NineSliceSprite : public Node, public Blended {
public:
    static NineSliceSprite* create();
    /// Null without a frame or file.
    static NineSliceSprite* createWithSpriteFrame(SpriteFrame* frame);
    static NineSliceSprite* create(std::string_view file);

    NineSliceSprite();

    /// Null shows nothing. The insets stay, and so does a preferred size that was set.
    void setSpriteFrame(SpriteFrame* frame);
    SpriteFrame* getSpriteFrame() const { return _frame.get(); }

    /// So much of each side keeps its size. Until one is set, the picture is cut in three equal parts.
    void setInsetLeft(float inset);
    void setInsetTop(float inset);
    void setInsetRight(float inset);
    void setInsetBottom(float inset);
    float getInsetLeft() const { return _left; }
    float getInsetTop() const { return _top; }
    float getInsetRight() const { return _right; }
    float getInsetBottom() const { return _bottom; }

    /// The size shown; it is the content size too. Until it is set, the picture's own.
    void setPreferredSize(const Size& size);
    Size getPreferredSize() const { return _contentSize; }
    void setContentSize(const Size& size) override;
    /// The size of the picture.
    Size getOriginalSize() const;

    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override;

    /// As for sprites, but the picture and its mirror image share the preferred size.
    void setCopyFlipXDir(int direction);
    void setCopyFlipYDir(int direction);
    int getCopyFlipXDir() const { return _mirror.x; }
    int getCopyFlipYDir() const { return _mirror.y; }

    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void updateDisplayedColor(Color3B parentColor) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

private:
    void setInset(float& inset, float value);
    void takeNaturalSize();
    void updateQuads();

    RefPtr<SpriteFrame> _frame;
    float _left = 0, _top = 0, _right = 0, _bottom = 0;
    BlendFunc _blend;
    Mirror _mirror;
    bool _insetsSet = false, _sizeSet = false, _dirty = true;
    std::vector<Quad> _quads;
};

}  // namespace engine
