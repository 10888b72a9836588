#include "engine/pictures/Texture.h"

#include <algorithm>
#include <new>

#include <GLES2/gl2.h>

#include "base/Log.h"
#include "engine/drawing/GlState.h"
#include "engine/pictures/Image.h"

namespace engine {

namespace {

uint32_t pixelFormat(bool alpha) {
    return alpha ? GL_RGBA : GL_RGB;
}

/// Without a window nothing answers, and pictures still have their sizes.
int largestSide() {
    GLint side = 4096;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
    return side;
}

}  // namespace

bool Texture::fits(int width, int height) {
    if (std::max(width, height) <= largestSide()) return true;
    base::log::warning("texture", "A picture of %d x %d pixels is too large.", width, height);
    return false;
}

Texture* Texture::create(const Image& image) {
    if (!image || !fits(image.getWidth(), image.getHeight())) return nullptr;
    auto* texture = new (std::nothrow) Texture(image.getWidth(), image.getHeight(), image.hasAlpha(),
                                               image.isPremultiplied() || !image.hasAlpha(), image.getData());
    if (texture) texture->autorelease();
    return texture;
}

Texture::Texture(int width, int height, bool alpha, bool premultiplied, const void* pixels)
    : _width(width), _height(height), _alpha(alpha), _premultiplied(premultiplied) {
    glGenTextures(1, &_name);
    gl::bindTexture(_name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const uint32_t format = pixelFormat(alpha);
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), width, height, 0, format, GL_UNSIGNED_BYTE, pixels);
    setParameters(_parameters);
}

Texture::~Texture() {
    gl::forgetTexture(_name);
    glDeleteTextures(1, &_name);
}

void Texture::setParameters(const Parameters& parameters) {
    _parameters = parameters;
    gl::bindTexture(_name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(parameters.minFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GLint(parameters.magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GLint(parameters.wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GLint(parameters.wrapT));
}

void Texture::setAntiAliased(bool smooth) {
    Parameters parameters = _parameters;
    parameters.magFilter = smooth ? GL_LINEAR : GL_NEAREST;
    if (_mipmaps)
        parameters.minFilter = smooth ? GL_LINEAR_MIPMAP_NEAREST : GL_NEAREST_MIPMAP_NEAREST;
    else
        parameters.minFilter = parameters.magFilter;
    setParameters(parameters);
}

void Texture::generateMipmaps() {
    gl::bindTexture(_name);
    glGenerateMipmap(GL_TEXTURE_2D);
    _mipmaps = true;
}

void Texture::update(int x, int y, const Image& part) {
    if (!part || part.hasAlpha() != _alpha || x < 0 || y < 0 || x + part.getWidth() > _width ||
        y + part.getHeight() > _height)
        return;
    gl::bindTexture(_name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.getWidth(), part.getHeight(), pixelFormat(_alpha), GL_UNSIGNED_BYTE,
                    part.getData());
}

}  // namespace engine
