/*
 * Turns rows of letters into an image and an image back into letters, both through one table of
 * letters and colours. Painting fills a square per letter; reading samples one pixel per cell and
 * takes the first entry that is close enough.
 */
#include "Support/Letters.h"

#include <algorithm>
#include <cstdlib>

namespace tests {

using namespace engine;

namespace {

constexpr int Tolerance = 24;

struct Paint {
    char letter;
    uint8_t r, g, b;
};
constexpr Paint Paints[] = {{'R', 255, 0, 0},   {'G', 0, 255, 0},   {'B', 0, 0, 255},     {'Y', 255, 255, 0},
                            {'M', 255, 0, 255}, {'C', 0, 255, 255}, {'W', 255, 255, 255}, {'.', 0, 0, 0}};

}  // namespace

Image paint(const Letters& rows, int side) {
    // The first row sets the width, so the other rows must be at least as long.
    Image image(int(rows[0].size()) * side, int(rows.size()) * side);
    for (int y = 0; y < image.getHeight(); ++y) {
        for (int x = 0; x < image.getWidth(); ++x) {
            const char letter = rows[size_t(y / side)][size_t(x / side)];
            const Paint& paint = *std::ranges::find(Paints, letter, &Paint::letter);
            // "." gets alpha 0. Reading ignores alpha, so opaque black also comes back as ".".
            const uint8_t color[] = {paint.r, paint.g, paint.b, uint8_t(letter == '.' ? 0 : 255)};
            std::copy_n(color, 4, image.getPixel(x, y));
        }
    }
    return image;
}

Letters read(const Image& image, const Rect& area, int columns, int rows) {
    Letters letters;
    for (int row = 0; row < rows; ++row) {
        std::string& line = letters.emplace_back();
        for (int column = 0; column < columns; ++column) {
            const float x = area.minX() + area.size.width * (float(column) + 0.5f) / float(columns);
            // Row 0 is the top one, though the area counts from below. With an area of height 20
            // at 0, two rows and an image 20 high, row 0 gives y = 15 and so pixel row 4.
            const float y = area.maxY() - area.size.height * (float(row) + 0.5f) / float(rows);
            const uint8_t* pixel = image.getPixel(int(x), image.getHeight() - 1 - int(y));
            const auto found = std::ranges::find_if(Paints, [pixel](const Paint& paint) {
                return std::abs(pixel[0] - paint.r) <= Tolerance && std::abs(pixel[1] - paint.g) <= Tolerance &&
                       std::abs(pixel[2] - paint.b) <= Tolerance;
            });
            line += found == std::end(Paints) ? '?' : found->letter;
        }
    }
    return letters;
}

}  // namespace tests
