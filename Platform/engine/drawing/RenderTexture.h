#pragma once

#include "engine/pictures/Image.h"
#include "engine/pictures/Texture.h"
#include "engine/values/Color.h"
#include "engine/values/Ref.h"

namespace engine {

class Renderer;

/// A texture to draw into. Its lowest row is stored first, so v grows upwards, and a sprite shows it flipped in y.
///
/// `begin`, visit a node with the transform that it shall have here, `end`. Then the picture is there.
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
    RenderTexture() = default;

    RefPtr<Texture> _texture;
    uint32_t _framebuffer = 0, _depthAndStencil = 0;
};

/// The lower left part of a framebuffer, 0 for the screen. The top row comes first.
Image readPixels(uint32_t framebuffer, int width, int height);

}  // namespace engine
