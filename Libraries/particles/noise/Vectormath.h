#pragma once

#include <string>

#include "engine/values/Geometry.h"

/// The points and transforms that noise is asked with.
namespace Vectormath::Aos {

using Vector3 = engine::Vec3;
using Matrix4 = engine::Mat4;

/// What debug output says of a vector: nothing.
inline std::string toString(const Vector3&) {
    return {};
}

}  // namespace Vectormath::Aos
