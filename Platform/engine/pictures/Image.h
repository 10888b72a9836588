#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Pixels in memory, the top row first. A plain value: any thread may load, change and save one.
///
/// Bad input gives an empty image, which is false.
class Image {
public:
    enum class Format { None = 0, RGBA8888 = 2, RGB888 = 3 };

    /// Reads a PNG, JPEG or WebP file through the search paths. What has alpha is premultiplied.
    static Image fromFile(std::string_view name);
    static Image fromBytes(std::string_view encoded, std::string_view nameForLog = {});

    /// Takes over raw pixels of exactly this size.
    static Image fromPixels(int width, int height, Format format, std::string pixels, bool premultiplied = false);

    Image() = default;
    /// Clear pixels: transparent black, or black without alpha.
    Image(int width, int height, Format format = Format::RGBA8888);

    explicit operator bool() const { return !_pixels.empty(); }
    int getWidth() const { return _width; }
    int getHeight() const { return _height; }
    Format getFormat() const { return _format; }
    bool hasAlpha() const { return _format == Format::RGBA8888; }
    bool isPremultiplied() const { return _premultiplied; }
    int getBytesPerPixel() const { return _format == Format::RGB888 ? 3 : 4; }

    const uint8_t* getData() const { return reinterpret_cast<const uint8_t*>(_pixels.data()); }
    uint8_t* getData() { return reinterpret_cast<uint8_t*>(_pixels.data()); }
    size_t getDataSize() const { return _pixels.size(); }
    const uint8_t* getPixel(int x, int y) const { return getData() + (size_t(y) * _width + x) * getBytesPerPixel(); }
    uint8_t* getPixel(int x, int y) { return getData() + (size_t(y) * _width + x) * getBytesPerPixel(); }

    void premultiply();
    void unpremultiply();

    /// Writes straight alpha, whatever the image holds. False when the file could not be written.
    bool savePng(const std::string& path) const;
    std::string toPng() const;

private:
    int _width = 0, _height = 0;
    Format _format = Format::None;
    bool _premultiplied = false;
    std::string _pixels;
};

}  // namespace engine
