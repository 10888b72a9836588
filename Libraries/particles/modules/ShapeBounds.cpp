// How far the particles of a shape can get.

#include "particles/modules/ShapeModule.h"

namespace PXS {

namespace {

/// Where particles start, and in which directions they leave.
struct Extent {
    Box places, directions;
};

const Box Everywhere{Vec3(-1), Vec3(1)};

Box upright(float radius, float bottom, float top) {
    return {{-radius, -radius, bottom}, {radius, radius, top}};
}

Extent extentOf(const ShapeModule& shape, const Box& otherwise) {
    const float r = shape.radius, angle = engine::toRadians(shape.angle), lean = std::sin(angle);
    switch (shape.type) {
        case ShapeModule::SphereVolume:
        case ShapeModule::SphereSurface:
            return {upright(r, -r, r), Everywhere};
        case ShapeModule::HemisphereVolume:
        case ShapeModule::HemisphereSurface:
            return {upright(r, 0, r), upright(1, 0, 1)};
        case ShapeModule::ConeBase:
        case ShapeModule::ConeBaseRim:
            return {upright(r, 0, 0), upright(lean, 0, 1)};
        case ShapeModule::ConeVolume:
        case ShapeModule::ConeRimVolume:
            return {upright(r + lean * shape.length, 0, shape.length * std::cos(angle)), upright(lean, 0, 1)};
        case ShapeModule::Box: {
            const Vec3 half = Vec3(shape.boxX, shape.boxY, shape.boxZ) / 2.f;
            return {{-half, half}, upright(0, 0, 1)};
        }
        case ShapeModule::None:
            return {otherwise, Everywhere};
        case ShapeModule::Arc:
            return {upright(r, 0, 0), upright(1, 0, 0)};
        default:
            return {otherwise, {}};
    }
}

}  // namespace

void ShapeModule::CalculateProceduralBounds(PXS::Box& bounds, const Vec3& emitterScale, Vec2 reach) const {
    auto [places, directions] = extentOf(*this, bounds);
    if (randomDirection && type != ConeBase && type != ConeBaseRim) {
        directions = Everywhere;
        reach = {std::abs(reach.x), std::abs(reach.y)};
    }
    bounds = {places.min * emitterScale, places.max * emitterScale};
    bounds.min = glm::min(bounds.min, bounds.min + directions.min * reach.y);
    bounds.max = glm::max(bounds.max, bounds.max + directions.max * reach.y);
    bounds.Widen(directions.min * reach.x);
    bounds.Widen(directions.max * reach.x);
}

}  // namespace PXS
