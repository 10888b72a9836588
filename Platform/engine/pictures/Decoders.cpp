#include "engine/pictures/Decoders.h"

#include <csetjmp>
#include <cstdio>

#include <jpeglib.h>
#include <png.h>
#include <webp/decode.h>

namespace engine {

namespace {

bool isSensible(int64_t width, int64_t height) {
    return width > 0 && height > 0 && width <= LongestSide && height <= LongestSide;
}

/// The library reports errors by a jump, since it is written in C.
struct JpegErrors : jpeg_error_mgr {
    std::jmp_buf onError;
};

[[noreturn]] void stopJpeg(j_common_ptr decoder) {
    std::longjmp(static_cast<JpegErrors*>(decoder->err)->onError, 1);
}

/// Warnings below 0 mean damaged data.
void noteJpegWarning(j_common_ptr decoder, int level) {
    if (level < 0) stopJpeg(decoder);
}

// These two hold nothing that a jump would leave behind.

bool startJpeg(jpeg_decompress_struct& decoder, JpegErrors& errors) {
    if (setjmp(errors.onError)) return false;
    jpeg_read_header(&decoder, TRUE);
    if (!isSensible(decoder.image_width, decoder.image_height)) return false;
    decoder.out_color_space = JCS_RGB;
    return jpeg_start_decompress(&decoder);
}

bool readJpegRows(jpeg_decompress_struct& decoder, JpegErrors& errors, Image& image) {
    if (setjmp(errors.onError)) return false;
    while (decoder.output_scanline < decoder.output_height) {
        JSAMPROW row = image.getPixel(0, int(decoder.output_scanline));
        jpeg_read_scanlines(&decoder, &row, 1);
    }
    return jpeg_finish_decompress(&decoder);
}

}  // namespace

Image decodePng(std::string_view bytes) {
    png_image picture{};
    picture.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_memory(&picture, bytes.data(), bytes.size())) return {};
    const bool alpha = picture.format & PNG_FORMAT_FLAG_ALPHA;
    picture.format = alpha ? PNG_FORMAT_RGBA : PNG_FORMAT_RGB;

    Image image;
    if (isSensible(picture.width, picture.height)) {
        std::string pixels(PNG_IMAGE_SIZE(picture), '\0');
        if (png_image_finish_read(&picture, nullptr, pixels.data(), 0, nullptr))
            image = Image::fromPixels(int(picture.width), int(picture.height),
                                      alpha ? Image::Format::RGBA8888 : Image::Format::RGB888, std::move(pixels));
    }
    png_image_free(&picture);
    return image;
}

Image decodeJpeg(std::string_view bytes) {
    jpeg_decompress_struct decoder{};
    JpegErrors errors;
    decoder.err = jpeg_std_error(&errors);
    errors.error_exit = stopJpeg;
    errors.emit_message = noteJpegWarning;
    jpeg_create_decompress(&decoder);
    jpeg_mem_src(&decoder, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    Image image;
    if (startJpeg(decoder, errors)) {
        image = Image(int(decoder.output_width), int(decoder.output_height), Image::Format::RGB888);
        if (!readJpegRows(decoder, errors, image)) image = {};
    }
    jpeg_destroy_decompress(&decoder);
    return image;
}

Image decodeWebp(std::string_view bytes) {
    const auto* data = reinterpret_cast<const uint8_t*>(bytes.data());
    WebPBitstreamFeatures features;
    if (WebPGetFeatures(data, bytes.size(), &features) != VP8_STATUS_OK) return {};
    if (!isSensible(features.width, features.height)) return {};

    const bool alpha = features.has_alpha;
    const int bytesPerPixel = alpha ? 4 : 3;
    std::string pixels(size_t(features.width) * size_t(features.height) * size_t(bytesPerPixel), '\0');
    const auto decode = alpha ? WebPDecodeRGBAInto : WebPDecodeRGBInto;
    if (!decode(data, bytes.size(), reinterpret_cast<uint8_t*>(pixels.data()), pixels.size(),
                features.width * bytesPerPixel))
        return {};
    return Image::fromPixels(features.width, features.height, alpha ? Image::Format::RGBA8888 : Image::Format::RGB888,
                             std::move(pixels));
}

}  // namespace engine
