#pragma once

#include "engine/drawing/GlState.h"
#include "engine/pictures/Image.h"
#include "engine/pictures/Texture.h"
#include "engine/values/Color.h"
#include "engine/values/Ref.h"

namespace engine {

class Renderer;

/// A texture to draw into. Its lowest row is stored first, so v grows upwards, and a sprite shows it flipped in y.
///
/// `begin`, visit a node with the transform that it shall have here, `end`. Then the picture is there. What is shown
/// for long is drawn in each frame: a new graphics context leaves the picture clear.
class RenderTexture : public Ref {
public:
    /// Null when a side is below 1 or too large.
    static RenderTexture* create(int width, int height, bool depthAndStencil = true);
    ~RenderTexture() override;

    void begin(Renderer& renderer);
    void begin(Renderer& renderer, const Color4F& clearColor);
    void end(Renderer& renderer);

    Texture* getTexture() const { return _texture.get(); }

    /// The pixels, the top row first.
    Image readImage() const;

private:
    RenderTexture(Texture* texture, bool depthAndStencil) : _texture(texture), _hasDepth(depthAndStencil) {}
    uint32_t getFramebuffer() const;
    bool makeFramebuffer() const;

    const RefPtr<Texture> _texture;
    const bool _hasDepth;
    mutable gl::Name _framebuffer, _depthAndStencil;
};

/// The lower left part of a framebuffer, 0 for the screen. The top row comes first.
Image readPixels(uint32_t framebuffer, int width, int height);

}  // namespace engine
