#include "engine/pictures/Texture.h"

#include <algorithm>
#include <cstring>

#include <GLES2/gl2.h>

#include "base/Log.h"
#include "engine/drawing/GlState.h"
#include "engine/pictures/Image.h"

namespace engine {

namespace {

uint32_t formatOf(const Image& image) {
    return image.hasAlpha() ? GL_RGBA : GL_RGB;
}

/// With a line in the log when the graphics card has no texture of this size. Without a window nothing answers, and
/// pictures still have their sizes.
bool fits(int width, int height) {
    GLint side = 4096;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &side);
    if (std::max(width, height) <= side) return true;
    base::log::warning("texture", "A picture of %d x %d pixels is too large.", width, height);
    return false;
}

}  // namespace

Texture* Texture::create(const Image& image, std::string_view file) {
    if (!image || !fits(image.getWidth(), image.getHeight())) return nullptr;
    auto* texture = new Texture(image);
    texture->autorelease();
    texture->_path = file;
    if (file.empty()) texture->_pixels = image;
    return texture;
}

Texture* Texture::createClear(int width, int height) {
    if (width < 1 || height < 1 || !fits(width, height)) return nullptr;
    auto* texture = new Texture(Image(width, height));
    texture->autorelease();
    return texture;
}

Texture::Texture(const Image& image)
    : _width(image.getWidth()),
      _height(image.getHeight()),
      _premultiplied(image.isPremultiplied() || !image.hasAlpha()) {
    make(image);
}

Texture::~Texture() {
    const uint32_t name = _name;
    gl::forgetTexture(name);
    glDeleteTextures(1, &name);
}

void Texture::make(const Image& image) const {
    uint32_t name = 0;
    glGenTextures(1, &name);
    _name = name;
    gl::bindForChange(name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    const uint32_t format = formatOf(image);
    glTexImage2D(GL_TEXTURE_2D, 0, GLint(format), _width, _height, 0, format, GL_UNSIGNED_BYTE, image.getData());
    applyParameters();
    if (_mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::makeAnew() const {
    if (_pixels) return make(_pixels);
    Image image = Image::fromFile(_path);
    if (image.getWidth() != _width || image.getHeight() != _height) {
        if (!_path.empty()) base::log::warning("texture", "%s has gone or has another size.", _path.c_str());
        image = Image(_width, _height);
    }
    make(image);
}

void Texture::applyParameters() const {
    gl::bindForChange(_name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GLint(_parameters.minFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GLint(_parameters.magFilter));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GLint(_parameters.wrapS));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GLint(_parameters.wrapT));
}

void Texture::setParameters(const Parameters& parameters) {
    _parameters = parameters;
    if (_name) applyParameters();
}

void Texture::generateMipmaps() {
    _mipmaps = true;
    if (!_name) return;
    gl::bindForChange(_name);
    glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::update(int x, int y, const Image& part) {
    if (!part || part.hasAlpha() != _pixels.hasAlpha() || x < 0 || y < 0 || x + part.getWidth() > _pixels.getWidth() ||
        y + part.getHeight() > _pixels.getHeight())
        return;
    const size_t row = size_t(part.getWidth()) * size_t(part.getBytesPerPixel());
    for (int i = 0; i < part.getHeight(); ++i) std::memcpy(_pixels.getPixel(x, y + i), part.getPixel(0, i), row);
    if (!_name) return;
    gl::bindForChange(_name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.getWidth(), part.getHeight(), formatOf(part), GL_UNSIGNED_BYTE,
                    part.getData());
}

}  // namespace engine
