#include "engine/pictures/Image.h"

#include <png.h>

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/Decoders.h"

namespace engine {

Image Image::fromFile(std::string_view name) {
    const auto bytes = Files::get().readBytes(name);
    return bytes ? fromBytes(*bytes, name) : Image();
}

Image Image::fromBytes(std::string_view encoded, std::string_view nameForLog) {
    Image image;
    if (encoded.starts_with("\x89PNG"))
        image = decodePng(encoded);
    else if (encoded.starts_with("\xFF\xD8"))
        image = decodeJpeg(encoded);
    else if (encoded.starts_with("RIFF"))
        image = decodeWebp(encoded);
    if (!image)
        base::log::warning("picture", "%s is no whole PNG, JPEG or WebP picture with sides of up to %d pixels.",
                           std::string(nameForLog).c_str(), LongestSide);
    image.premultiply();
    return image;
}

Image Image::fromPixels(int width, int height, Format format, std::string pixels, bool premultiplied) {
    Image image;
    image._width = width;
    image._height = height;
    image._format = format;
    image._premultiplied = premultiplied;
    if (width < 1 || height < 1 || format == Format::None ||
        pixels.size() != size_t(width) * size_t(height) * size_t(image.getBytesPerPixel()))
        return {};
    image._pixels = std::move(pixels);
    return image;
}

Image::Image(int width, int height, Format format) {
    if (width < 1 || height < 1 || format == Format::None) return;
    _width = width;
    _height = height;
    _format = format;
    _premultiplied = hasAlpha();
    _pixels.resize(size_t(width) * size_t(height) * size_t(getBytesPerPixel()));
}

void Image::premultiply() {
    if (_premultiplied || !hasAlpha()) return;
    _premultiplied = true;
    for (uint8_t *pixel = getData(), *end = pixel + getDataSize(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 255) continue;
        if (alpha == 0)
            std::fill_n(pixel, 3, uint8_t(0));
        else
            for (int i = 0; i < 3; ++i) pixel[i] = uint8_t((pixel[i] * alpha + 127) / 255);
    }
}

void Image::unpremultiply() {
    if (!_premultiplied || !hasAlpha()) return;
    _premultiplied = false;
    for (uint8_t *pixel = getData(), *end = pixel + getDataSize(); pixel != end; pixel += 4) {
        const unsigned alpha = pixel[3];
        if (alpha == 0 || alpha == 255) continue;
        for (int i = 0; i < 3; ++i) pixel[i] = uint8_t(std::min(255u, (pixel[i] * 255 + alpha / 2) / alpha));
    }
}

std::string Image::toPng() const {
    if (_pixels.empty()) return {};
    Image straight = *this;
    straight.unpremultiply();

    png_image picture{};
    picture.version = PNG_IMAGE_VERSION;
    picture.width = png_uint_32(_width);
    picture.height = png_uint_32(_height);
    picture.format = hasAlpha() ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;
    png_alloc_size_t size = 0;
    if (!png_image_write_get_memory_size(picture, size, 0, straight.getData(), 0, nullptr)) return {};
    std::string encoded(size, '\0');
    if (!png_image_write_to_memory(&picture, encoded.data(), &size, 0, straight.getData(), 0, nullptr)) return {};
    encoded.resize(size);
    return encoded;
}

bool Image::savePng(const std::string& path) const {
    const std::string encoded = toPng();
    return !encoded.empty() && Files::get().write(path, encoded);
}

}  // namespace engine
