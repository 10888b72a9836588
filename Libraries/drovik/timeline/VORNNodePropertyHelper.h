#pragma once

#include "engine/values/Value.h"
#include "scene_format/PropertyType.h"
#include "scene_format/VornFile.pb.h"

namespace drovik {

class VORNReader;

/// Knows the properties that timelines animate.
class VORNNodePropertyHelper {
public:
    /// The value of a scene file in the shape that timelines keep. `out` stays as it is for types that they don't know.
    /// `asBase` is for a node's own value, which keeps the corner and the units of a position.
    static void assignProtobufToCCValue(const VORNReader& reader, int type, const DrovikInfo::Value& value,
                                        engine::Value& out, bool asBase);
};

}  // namespace drovik
