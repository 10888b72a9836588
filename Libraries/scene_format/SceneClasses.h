#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "scene_format/PropertyType.h"

/// Which class of node has which properties in a scene file. The scene compiler checks and writes scenes by this table;
/// the loaders read them.
namespace scene_format {

struct SceneProperty {
    std::string_view name;
    drovik::VORNNodeProperty::PropertyType type;

    /// What authors may write in place of the numbers 0, 1, 2 …, divided by blanks.
    std::string_view words = {};
};

struct SceneClass {
    std::string_view name;
    const SceneClass* base;  ///< Whose properties it takes too.
    std::vector<SceneProperty> properties;
};

/// The classes that every scene may use: their loaders are always there.
std::span<const SceneClass* const> sceneClasses();

/// Also one that only some screens have loaders for. Null when there is none of that name.
const SceneClass* findSceneClass(std::string_view name);

/// Looks in the class and then in those it is based on. Null when none has it.
const SceneProperty* findSceneProperty(const SceneClass& type, std::string_view name);

/// A property that timelines can animate on nodes of this class. Null when there is none.
const SceneProperty* findTimelineProperty(const SceneClass& type, std::string_view name);

}  // namespace scene_format
