/*
 * Builds changed copies of images: turned by a quarter, scaled by averaging, or with their colours
 * divided by alpha. The sources are left as they are.
 */
#include "text/batching/sheets/Pixels.h"

#include <algorithm>
#include <utility>

namespace pkr {
namespace {

using engine::Image;

// In an image of 3 × 2, the top left pixel goes to (1, 0), the top right corner, when turned
// clockwise, and to (0, 2), the bottom left one, otherwise.
Image turn(const Image& image, bool clockwise) {
    const int width = image.getWidth(), height = image.getHeight();
    Image turned(height, width, image.getFormat());
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            std::copy_n(image.getPixel(x, y), image.getBytesPerPixel(),
                        clockwise ? turned.getPixel(height - 1 - y, x) : turned.getPixel(y, width - 1 - x));
    return turned;
}

}  // namespace

Image rotate90(const Image& image) {
    return turn(image, true);
}

Image rotate270(const Image& image) {
    return turn(image, false);
}

Image scaleImgByData(const Image& image, float factor) {
    Image result(int(image.getWidth() * factor), int(image.getHeight() * factor), image.getFormat());
    // The source pixels that one result pixel covers, at least one and none past the end. With
    // factor 0.5, pixel 3 averages 6 and 7; with factor 2 it takes pixel 1 alone.
    const auto span = [factor](int at, int end) {
        const int first = std::min(int(at / factor), end - 1);
        return std::pair(first, std::clamp(int((at + 1) / factor), first + 1, end));
    };
    for (int y = 0; y < result.getHeight(); ++y) {
        const auto [top, bottom] = span(y, image.getHeight());
        for (int x = 0; x < result.getWidth(); ++x) {
            const auto [left, right] = span(x, image.getWidth());
            for (int channel = 0; channel < image.getBytesPerPixel(); ++channel) {
                int sum = 0;
                for (int row = top; row < bottom; ++row)
                    for (int column = left; column < right; ++column) sum += image.getPixel(column, row)[channel];
                result.getPixel(x, y)[channel] = uint8_t(sum / ((bottom - top) * (right - left)));
            }
        }
    }
    return result;
}

engine::Image unpremultiplyAlpha(const engine::Image& image) {
    if (!image.hasAlpha()) return image;
    std::string pixels(reinterpret_cast<const char*>(image.getData()), image.getDataSize());
    for (size_t pixel = 0; pixel < pixels.size(); pixel += 4) {
        const int alpha = uint8_t(pixels[pixel + 3]);
        // Colour 64 with alpha 127 becomes 64 × 256 / 128 = 128. The cap catches colours greater
        // than their alpha, and pixels with alpha 0 keep theirs.
        for (size_t i = pixel; alpha > 0 && i < pixel + 3; ++i)
            pixels[i] = char(std::min(uint8_t(pixels[i]) * 256 / (alpha + 1), 255));
    }
    return engine::Image::fromPixels(image.getWidth(), image.getHeight(), image.getFormat(), std::move(pixels));
}

}  // namespace pkr
