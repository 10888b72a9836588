/*
 * Draws packed pages, describes them as property lists and writes both to disk. A sprite may
 * already lie turned on its source sheet, and the packer may turn it again, so the drawing and the
 * list of frames must treat this pair of turns alike. create_png_data and create_plist_data
 * therefore walk the same places of a page, and saveParamsFiles encodes the pictures and stores
 * them with their lists.
 */
#include "text/batching/sheets/PackedPages.h"

#include <algorithm>

#include <webp/encode.h>

#include "engine/files/Files.h"
#include "text/batching/sheets/Pixels.h"
#include "text/packing/SheetFile.h"

namespace pkr {
namespace {

using engine::Image;

/// What the packer turned goes clockwise; if it was stored so, it becomes upright again.
Image toPlaced(const Sprite& sprite, bool rotated) {
    if (!rotated) return sprite.pixels;
    return sprite.sourceRotated ? rotate270(sprite.pixels) : rotate90(sprite.pixels);
}

std::string toWebp(const Image& image) {
    uint8_t* encoded = nullptr;
    // The row length is width * 4 bytes, so the image must be RGBA. A failed encode returns 0 and
    // gives an empty string, which the callers take as failure.
    const size_t size =
        WebPEncodeRGBA(image.getData(), image.getWidth(), image.getHeight(), image.getWidth() * 4, 100, &encoded);
    const std::string bytes(reinterpret_cast<const char*>(encoded), size);
    WebPFree(encoded);
    return bytes;
}

}  // namespace

Image create_png_data(const std::vector<Sprite>& sprites, const Result& page, float scale) {
    Image image(page.width, page.height);
    for (const Result::Place& place : page.sprites) {
        const Image pixels = toPlaced(sprites[size_t(place.index)], place.rotated);
        for (int y = 0; y < pixels.getHeight(); ++y)
            std::copy_n(pixels.getPixel(0, y), size_t(pixels.getWidth()) * 4,
                        image.getPixel(place.x - 1, place.y - 1 + y));
    }
    return scale == 1 ? image : scaleImgByData(image, scale);
}

std::string create_plist_data(const std::vector<Sprite>& sprites, const Result& page, const std::string& imageName,
                              float scale, bool perFrameScaleRatio) {
    const auto scaled = [scale](int length) { return int(float(length) * scale); };
    std::vector<Frame> frames;
    for (const Result::Place& place : page.sprites) {
        const Sprite& sprite = sprites[size_t(place.index)];
        int width = sprite.getWidth(), height = sprite.getHeight();
        // The list wants the upright size, so a sprite stored turned as 10 by 30 is listed as 30
        // by 10. If the packer turned it too, it was drawn upright and the flag below is false; if
        // only one of the two turned it, the flag is true.
        if (sprite.sourceRotated) std::swap(width, height);
        frames.push_back({sprite.name, scaled(place.x), scaled(place.y), scaled(width), scaled(height),
                          place.rotated != sprite.sourceRotated, double(scaled(sprite.offsetX)),
                          double(scaled(sprite.offsetY)), scaled(sprite.sourceWidth), scaled(sprite.sourceHeight),
                          sprite.scale});
    }
    std::optional<double> ofAll;
    // A single ratio for the whole sheet is taken from the last frame, so it suits sprites that
    // share one scale.
    if (!perFrameScaleRatio) ofAll = frames.empty() ? scale : frames.back().scale;
    return toPropertyList(frames, scaled(page.width), scaled(page.height), imageName, false, ofAll);
}

/// Encoding takes long, so all pages are ready before the first file changes.
bool saveParamsFiles(const CallBackParam& pages, const std::vector<std::string>& plists, bool useWebp) {
    std::vector<std::string> pictures;
    for (const Image& image : pages.pixels) {
        // The pages hold premultiplied colours, while PNG and WebP store straight alpha.
        const Image straight = unpremultiplyAlpha(image);
        pictures.push_back(useWebp ? toWebp(straight) : straight.toPng());
        if (pictures.back().empty()) return false;
    }
    const engine::Files& files = engine::Files::get();
    // The first failed write ends the loop; files written before it stay.
    for (size_t i = 0; i < pictures.size(); ++i)
        if (!files.write(pages.imagePaths[i], pictures[i]) || !files.write(pages.plistPaths[i], plists[i]))
            return false;
    return true;
}

bool save2WebpFile(const Image& image, const std::string& path) {
    // toWebp reads four bytes for each pixel, so an image without alpha is refused.
    const std::string bytes = image.hasAlpha() ? toWebp(image) : "";
    return !bytes.empty() && engine::Files::get().write(path, bytes);
}

}  // namespace pkr
