#pragma once

#include <string_view>

#include "engine/drawing/Material.h"
#include "engine/drawing/Textured.h"
#include "engine/drawing/Vertex.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/SpriteFrame.h"
#include "engine/sprites/Mirror.h"

namespace engine {

/// Shows a picture: a texture, a part of one, or a frame. Without any, a plain square in its colour.
///
/// A picture brings its size with it; another content size stretches it.
class Sprite : public Node, public Textured {
public:
    static Sprite* create();
    /// Null when the file is missing.
    static Sprite* create(std::string_view file);
    static Sprite* createWithTexture(Texture* texture);
    static Sprite* createWithTexture(Texture* texture, const Rect& rect, bool rotated = false);
    /// Null without a frame.
    static Sprite* createWithSpriteFrame(SpriteFrame* frame);
    static Sprite* createWithSpriteFrameName(std::string_view name);

    Sprite();
    bool init() override;
    std::string getDescription() const override;

    // ---- Picture

    /// A frame of the cache. With `switches.addSinglePicturesToFrameCache`, a picture file of that name becomes one.
    /// A name that is neither keeps the picture.
    virtual void setSpriteFrame(std::string_view name);
    /// Null keeps the picture.
    virtual void setSpriteFrame(SpriteFrame* frame);
    /// The frame shown, made when the picture is none. Null without a texture.
    SpriteFrame* getSpriteFrame() const;

    /// Keeps the rectangle, unless there was no texture.
    void setTexture(Texture* texture) override;
    /// Shows the whole picture. A missing file keeps the old one.
    void setTexture(std::string_view file);
    Texture* getTexture() const override;

    /// The size is that of the upright picture, also when it lies turned in the texture.
    void setTextureRect(const Rect& rect, bool rotated = false);
    void setTextureRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);
    const Rect& getTextureRect() const { return _rect; }
    bool isTextureRectRotated() const { return _rotated; }

    // ---- Look

    bool isFlippedX() const { return _flippedX; }
    bool isFlippedY() const { return _flippedY; }
    void setFlippedX(bool flipped);
    void setFlippedY(bool flipped);

    /// Shows the picture and its mirror image side by side, the mirror image after it (above 0) or before it (below 0).
    /// 0 shows the picture alone. The content size doubles on that axis.
    void setCopyFlipXDir(int direction);
    void setCopyFlipYDir(int direction);
    int getCopyFlipXDir() const { return _mirror.x; }
    int getCopyFlipYDir() const { return _mirror.y; }

    BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(BlendFunc blend) override;

    /// None draws texture times colour.
    ProgramState* getProgramState() const { return _program.get(); }
    void setProgramState(ProgramState* program) { _program = program; }

    // ---- Material: draws in place of the program state while it is enabled

    /// Made by the maker that the scene engine installs. Without such a file there is no material afterwards.
    void setCustomMaterial(std::string_view path);
    void setCustomMaterial(Material* material);
    Material* getCustomMaterial() const { return _material.get(); }
    void setMaterialEnable(bool enabled) { _materialEnabled = enabled; }
    bool getMaterialEnable() const { return _materialEnabled; }

    // ---- For those who draw parts of the picture

    /// The picture without copies, with colour, in the node's own space.
    const Quad& getQuad() const;
    /// Works out the corners anew before they are drawn.
    void setDirty(bool dirty) { _quadDirty = dirty; }

    void setContentSize(const Size& size) override;
    void updateDisplayedOpacity(uint8_t parentOpacity) override;
    void updateDisplayedColor(Color3B parentColor) override;
    void draw(Renderer& renderer, const Mat4& transform, uint32_t flags) override;

protected:
    /// Takes program state and blend from an enabled material, and gives the own ones back afterwards.
    void applyMaterial();

    RefPtr<SpriteFrame> _frame;
    RefPtr<Texture> _texture;
    RefPtr<ProgramState> _program;
    BlendFunc _blend;

private:
    void takeTexture(Texture* texture);
    void takeRect(const Rect& rect, bool rotated, Vec2 offset, const Size& originalSize);
    void takeNaturalSize();
    /// Without its mirror images.
    Size getPictureSize() const;
    void updateQuad() const;

    Rect _rect;
    Vec2 _offset;
    Size _originalSize;
    Mirror _mirror;
    bool _rotated = false, _flippedX = false, _flippedY = false;
    mutable bool _quadDirty = true;
    mutable Quad _quad;

    RefPtr<Material> _material;
    RefPtr<ProgramState> _ownProgram;
    bool _materialEnabled = false, _materialApplied = false;
};

}  // namespace engine
