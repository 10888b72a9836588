#pragma once

#include <optional>
#include <string>

#include "drovik/timeline/VORNKeyframe.h"
#include "engine/actions/Action.h"
#include "engine/values/Value.h"
#include "scene_format/PropertyType.h"
#include "scene_format/VornFile.pb.h"

namespace drovik {

class VORNAnimationManager;
class VORNReader;

/// Knows the properties that timelines animate.
class VORNNodePropertyHelper {
public:
    /// The value of a scene file in the shape that timelines keep. `out` stays as it is for types that they don't know.
    /// `asBase` is for a node's own value, which keeps the corner and the units of a position.
    static void assignProtobufToCCValue(const VORNReader& reader, int type, const DrovikInfo::Value& value,
                                        engine::Value& out, bool asBase);

    /// Leads a property from one keyframe to the next; from a keyframe to itself for a step. Null, with a line in the
    /// log, when the property is unknown or the node has none of it. The node may be null.
    static engine::IntervalAction* getAction(VORNAnimationManager& manager, const VORNKeyframe* start,
                                             const VORNKeyframe& end, const std::string& property, engine::Node* node);

    /// Gives a property its value at once. `object` is the picture of a "displayFrame".
    static void setAnimatedProperty(VORNAnimationManager& manager, const std::string& property, engine::Node* node,
                                    const engine::Value& value, engine::Ref* object);

    /// A keyframe's position in points. Corner and units are those of the node's base value; nothing without one.
    static std::optional<engine::Vec2> findPosition(const VORNAnimationManager& manager, engine::Node* node,
                                                    const engine::Value& position);
};

}  // namespace drovik
