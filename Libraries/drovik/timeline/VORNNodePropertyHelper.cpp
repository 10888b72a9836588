/*
 * Converts one protobuf value of a scene file into an engine::Value, in the shape that its
 * property type calls for. The switch picks the field to read, and small helpers build the lists
 * and maps for pairs, base positions and colours. Several texts are stored as indexes, which the
 * reader turns into strings on the way.
 */
#include "drovik/timeline/VORNNodePropertyHelper.h"

#include "drovik/reader/VORNReader.h"

namespace drovik {
namespace {

using engine::Value;
using namespace VORNNodeProperty;

Value pairOf(const DrovikInfo::Vec2& pair) {
    return Value::List{pair.x(), pair.y()};
}

// The order is fixed: x and y first, as in pairOf(), then the corner and the two units.
Value baseOf(const DrovikInfo::Position& position) {
    return Value::List{position.x(), position.y(), position.referencecorner(), position.xunit(), position.yunit()};
}

// Each part is narrowed to a byte, so just 0 to 255 come through unchanged.
Value colorOf(const DrovikInfo::Color3& color) {
    return Value::Map{{"r", uint8_t(color.r())}, {"g", uint8_t(color.g())}, {"b", uint8_t(color.b())}};
}

}  // namespace

void VORNNodePropertyHelper::assignProtobufToCCValue(const VORNReader& reader, int type, const DrovikInfo::Value& value,
                                                     Value& out, bool asBase) {
    const auto text = [&](int index) { return Value(reader.readCachedString(index)); };
    switch (type) {
        case Position:
            // Keyframes hold a bare pair in vec2; a base value sits in another field, with corner
            // and units.
            out = asBase ? baseOf(value.position()) : pairOf(value.vec2());
            break;
        case Point:
        case ScaleLock:
        case FloatVar:
        case FloatXY:
            out = pairOf(value.vec2());
            break;
        case Degrees:
            out = value.floatvalue();
            break;
        case Check:
            out = value.boolvalue();
            break;
        case SpriteFrame:
            out = Value::List{text(value.spriteframe().spritesheet()), text(value.spriteframe().framename())};
            break;
        case Byte:
        case Integer2:
        case TimelineInteger:
            out = value.intvalue();
            break;
        case Color3:
            out = colorOf(value.color3());
            break;
        case Text:
            // The integer is an index into the reader's strings here, not a number to keep.
            out = text(value.intvalue());
            break;
        case SkelFrame:
            out = Value::Map{{"animation", text(value.skelframe().animation())},
                             {"progress", value.skelframe().progress()},
                             {"loop", value.skelframe().loop()}};
            break;
        case BakeAnimation:
            out = Value::List{value.bakeanimation().animationname(), value.bakeanimation().time(),
                              value.bakeanimation().loop()};
            break;
        case SpineSkin:
            out = value.stringvalue();
            break;
        // The braces give the list its own scope, as later case labels may not jump past its
        // initialization.
        case PolygonVerts: {
            Value::List points;
            for (const DrovikInfo::Vec2& point : value.polygonverts().verts()) points.push_back(pairOf(point));
            out = std::move(points);
            break;
        }
        case VideoConfig:
            out = Value::List{text(value.videoconfig().videofile()), value.videoconfig().keepaspectratio(),
                              value.videoconfig().loop()};
            break;
        default:
            break;
    }
}

}  // namespace drovik
