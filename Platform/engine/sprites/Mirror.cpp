/*
 * Lays out a quad once or twice on each axis, the second time as a mirror image. Only positions
 * change; colour and texture coordinates stay with their corners, and that is what turns the
 * picture around.
 */
#include "engine/sprites/Mirror.h"

namespace engine {

namespace {

/// Where a coordinate lies in the first or second place of an axis.
float placed(float value, float length, int8_t side, int place) {
    if (!side) return value;
    // With length 100 and side 1, the value 30 lands at 30 and, mirrored, at 170. With side -1 the
    // mirrored one comes first, at 70, and the plain one at 130.
    const bool mirrored = (side > 0) == (place == 1);
    return place * length + (mirrored ? length - value : value);
}

}  // namespace

bool Mirror::set(int8_t& side, int value) {
    const int8_t sign = value > 0 ? 1 : value < 0 ? -1 : 0;
    if (side == sign) return false;
    side = sign;
    return true;
}

// `copies` needs room for rows() times columns() quads, at most MostCopies.
size_t Mirror::copy(const Quad& part, const Size& size, Quad* copies) const {
    Quad* copy = copies;
    for (int row = 0; row < rows(); ++row) {
        for (int column = 0; column < columns(); ++column) {
            *copy = part;
            for (Vertex* corner : {&copy->topLeft, &copy->bottomLeft, &copy->topRight, &copy->bottomRight}) {
                corner->position.x = placed(corner->position.x, size.width, x, column);
                corner->position.y = placed(corner->position.y, size.height, y, row);
            }
            ++copy;
        }
    }
    return size_t(copy - copies);
}

}  // namespace engine
