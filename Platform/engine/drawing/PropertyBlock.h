#pragma once

#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/values/Geometry.h"

namespace engine {

/// A block of the text format in which materials are written:
///
///     namespace identifier {
///         key = value
///         inner { }
///     }
///
/// Keys and inner blocks keep their order. "//" begins a comment.
struct PropertyBlock {
    using Value = std::variant<std::string, float, Vec2, Vec3, Vec4, Mat4>;

    struct Property {
        std::string key, text;

        /// One, two, three, four or sixteen numbers, parted by ","; anything else is text.
        Value getValue() const;
        bool getBool() const { return text == "true"; }
    };

    std::string space, identifier;
    std::vector<Property> properties;
    std::vector<PropertyBlock> blocks;

    /// The text of a key, or `fallback` when it is missing.
    std::string_view getText(std::string_view key, std::string_view fallback = {}) const;
    bool has(std::string_view key) const;
};

/// All blocks of a text, inside one without a name. What is broken ends the reading, with a line in the log.
PropertyBlock parseProperties(std::string_view text, std::string_view nameForLog = {});

/// Reads through the search paths. Empty when the file is missing.
PropertyBlock readProperties(std::string_view file);

}  // namespace engine
