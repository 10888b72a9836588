#include "sheets/Picture.h"

#include <png.h>
#include <webp/encode.h>

#include "base/SafeFile.h"

namespace sheets {

Picture readPng(const std::string& path) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&png, path.c_str())) return {};
    png.format = PNG_FORMAT_RGBA;
    Picture picture(int(png.width), int(png.height));
    if (!png_image_finish_read(&png, nullptr, picture.pixels.data(), 0, nullptr)) return {};
    return picture;
}

bool writePng(const std::string& path, const Picture& picture) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.format = PNG_FORMAT_RGBA;
    png.width = picture.width;
    png.height = picture.height;
    png.flags = PNG_IMAGE_FLAG_FAST;  // no filters: they hardly shrink drawings, and take twice as long to read
    return png_image_write_to_file(&png, path.c_str(), 0, picture.pixels.data(), 0, nullptr);
}

bool writeWebp(const std::string& path, const Picture& picture) {
    uint8_t* bytes = nullptr;
    const auto* pixels = reinterpret_cast<const uint8_t*>(picture.pixels.data());
    const size_t size = WebPEncodeLosslessRGBA(pixels, picture.width, picture.height, picture.width * 4, &bytes);
    const bool written = size && base::replaceFile(path, {reinterpret_cast<char*>(bytes), size});
    WebPFree(bytes);
    return written;
}

}  // namespace sheets
