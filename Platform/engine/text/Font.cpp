/*
 * Gives fonts without outlines one shared glyph that stays invalid.
 */
#include "engine/text/Font.h"

namespace engine {

const Glyph& Font::getOutline(uint32_t) {
    static const Glyph none;
    return none;
}

}  // namespace engine
