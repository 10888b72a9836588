#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace sheets {

/// Pixels with straight alpha, the top row first.
struct Picture {
    int width = 0, height = 0;
    std::vector<uint32_t> pixels;  ///< R, G, B, A in memory.

    Picture() = default;
    Picture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}

    uint32_t& at(int x, int y) { return pixels[size_t(y) * width + x]; }
    uint32_t at(int x, int y) const { return pixels[size_t(y) * width + x]; }
    bool isVisible(int x, int y) const { return reinterpret_cast<const uint8_t*>(&pixels[size_t(y) * width + x])[3]; }
};

/// Empty when the file is no PNG.
Picture readPng(const std::string& path);
bool writePng(const std::string& path, const Picture& picture);
/// Without loss.
bool writeWebp(const std::string& path, const Picture& picture);

}  // namespace sheets
