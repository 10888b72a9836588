#include "engine/drawing/RenderTexture.h"

#include <cstring>

#include <GLES2/gl2.h>
#include <GLES2/gl2ext.h>
#include <glm/gtc/matrix_transform.hpp>

#include "base/Log.h"
#include "engine/drawing/GlState.h"
#include "engine/drawing/Renderer.h"

namespace engine {

namespace {

/// Makes a framebuffer current for as long as this lives.
class Bound {
public:
    explicit Bound(uint32_t framebuffer) {
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &_before);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    }
    ~Bound() { glBindFramebuffer(GL_FRAMEBUFFER, uint32_t(_before)); }

private:
    GLint _before = 0;
};

}  // namespace

RenderTexture* RenderTexture::create(int width, int height, bool depthAndStencil) {
    Texture* texture = Texture::createClear(width, height);
    if (!texture) return nullptr;
    auto* target = new RenderTexture(texture, depthAndStencil);
    target->autorelease();
    if (target->makeFramebuffer()) return target;
    base::log::error("drawing", "No render texture of %d x %d pixels.", width, height);
    return nullptr;
}

RenderTexture::~RenderTexture() {
    const uint32_t framebuffer = _framebuffer, depthAndStencil = _depthAndStencil;
    if (framebuffer) glDeleteFramebuffers(1, &framebuffer);
    if (depthAndStencil) glDeleteRenderbuffers(1, &depthAndStencil);
}

uint32_t RenderTexture::getFramebuffer() const {
    if (!_framebuffer) makeFramebuffer();
    return _framebuffer;
}

/// False when the graphics card refuses.
bool RenderTexture::makeFramebuffer() const {
    uint32_t name = 0;
    glGenFramebuffers(1, &name);
    _framebuffer = name;
    const Bound bound(name);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, _texture->getName(), 0);
    if (_hasDepth) {
        glGenRenderbuffers(1, &name);
        _depthAndStencil = name;
        glBindRenderbuffer(GL_RENDERBUFFER, name);
        glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8_OES, _texture->getPixelsWide(),
                              _texture->getPixelsHigh());
        for (const GLenum kind : {GL_DEPTH_ATTACHMENT, GL_STENCIL_ATTACHMENT})
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, kind, GL_RENDERBUFFER, name);
    }
    return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

void RenderTexture::begin(Renderer& renderer) {
    const Size size = _texture->getContentSize();
    renderer.pushTarget({getFramebuffer(),
                         {0, 0, _texture->getPixelsWide(), _texture->getPixelsHigh()},
                         glm::ortho(0.f, size.width, 0.f, size.height, -4096.f, 4096.f),
                         size});
}

void RenderTexture::begin(Renderer& renderer, const Color4F& clearColor) {
    begin(renderer);
    glClearColor(clearColor.r, clearColor.g, clearColor.b, clearColor.a);
    glStencilMask(~0u);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void RenderTexture::end(Renderer& renderer) {
    renderer.popTarget();
}

Image RenderTexture::readImage() const {
    return readPixels(getFramebuffer(), _texture->getPixelsWide(), _texture->getPixelsHigh());
}

Image readPixels(uint32_t framebuffer, int width, int height) {
    Image image(width, height);
    const Bound bound(framebuffer);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, image.getData());

    const size_t row = size_t(width) * 4;
    for (int top = 0, bottom = height - 1; top < bottom; ++top, --bottom)
        std::swap_ranges(image.getPixel(0, top), image.getPixel(0, top) + row, image.getPixel(0, bottom));
    return image;
}

}  // namespace engine
