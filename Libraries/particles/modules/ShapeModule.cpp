// The order in which a shape draws its random numbers decides what a seed shows.

#include "particles/modules/ShapeModule.h"

namespace PXS {

namespace {

struct Ray {
    Vec3 position, direction;
};

Vec3 onCircle(float angle) {
    return {std::cos(angle), std::sin(angle), 0};
}

Vec3 drawOnCircle(Rand& random) {
    return onCircle(random.GetBetween(6.2831855f, 0));
}

Vec3 drawOnSphere(Rand& random) {
    const float z = 1 - 2 * random.GetFloat();
    return drawOnCircle(random) * std::sqrt(std::max(0.f, 1 - z * z)) + Vec3(0, 0, z);
}

/// The share of the radius that doesn't emit.
float hollowOf(const ShapeModule& shape) {
    return std::max(0.f, 1 - shape.radiusThickness);
}

auto sphere(const ShapeModule& shape, Rand& random) {
    const bool filled = shape.type == shape.SphereVolume || shape.type == shape.HemisphereVolume;
    const bool half = shape.type == shape.HemisphereVolume || shape.type == shape.HemisphereSurface;
    return [=, &random, radius = shape.radius, hollow = std::pow(hollowOf(shape), 3.f)](size_t) {
        const float reach = filled ? std::cbrt(random.GetBetween(1, hollow)) : 1;
        Vec3 position = drawOnSphere(random) * radius * reach;
        if (half) position.z = std::abs(position.z);
        return Ray{position, position};
    };
}

auto cone(const ShapeModule& shape, Rand& random) {
    const bool filled = shape.type == shape.ConeBase || shape.type == shape.ConeVolume;
    const bool flat = shape.type == shape.ConeBase || shape.type == shape.ConeBaseRim;
    const Vec3 side = onCircle(engine::toRadians(shape.angle));
    return [=, &shape, &random, hollow = std::max(hollowOf(shape), 0.001f)](size_t) {
        const float reach = filled ? random.GetBetween(1, hollow) : 1;
        const Vec3 spot = drawOnCircle(random) * reach;
        Vec3 lean = spot;
        if (flat && shape.randomDirection) {
            lean = drawOnCircle(random);
            lean *= std::sqrt(std::max(0.f, 1 - random.GetFloat()));
        }
        Ray ray{spot * shape.radius, lean * side.y + Vec3(0, 0, side.x)};
        if (!flat) ray.position += NormalizeSafe(ray.direction) * (shape.length * random.GetFloat());
        return ray;
    };
}

auto box(const ShapeModule& shape, Rand& random) {
    return [&random, half = Vec3(shape.boxX, shape.boxY, shape.boxZ) / 2.f](size_t) {
        Ray ray{half, {0, 0, 1}};
        for (int axis = 0; axis < 3; ++axis) ray.position[axis] = random.GetBetween(half[axis], -half[axis]);
        return ray;
    };
}

auto circle(const ShapeModule& shape, Rand& random, size_t count) {
    const float shift = shape.burstSpread ? (1 - shape.spreadSpaceThickness) * random.GetFloat() : 0;
    return [=, &shape, &random, arc = engine::toRadians(shape.arc), hollow = std::sqrt(hollowOf(shape))](size_t k) {
        float share = random.GetFloat();
        if (shape.burstSpread) share = (share * shape.spreadSpaceThickness + shift + float(k)) / float(count);
        const Vec3 direction = onCircle(arc * share);
        return Ray{direction * shape.radius * std::sqrt(random.GetBetween(hollow, 1)), direction};
    };
}

Vec3 axisOf(const Vec3& direction, const Vec3& position) {
    for (const Vec3& away : {direction, position})
        if (const Vec3 axis = glm::cross(Vec3(0, 0, 1), away); glm::dot(axis, axis) > 0.01) return glm::normalize(axis);
    return {0, 1, 0};
}

}  // namespace

void EmitterStoreData(const Mat4& matrix, const Vec3& scale, Particles& particles, size_t i, const Vec3& position,
                      Vec3 direction, Rand& random, bool randomDirection) {
    direction = NormalizeSafe(randomDirection ? drawOnSphere(random) : direction);
    const Vec3 offset = TransformDirection(matrix, position * scale);
    particles.position[i] += offset;
    particles.velocity[i] = TransformDirection(matrix, direction * glm::length(particles.velocity[i]));
    if (particles.usesAxisOfRotation) particles.axisOfRotation[i] = axisOf(direction, offset);
}

void ShapeModule::Start(const State& state, Particles& particles, const Mat4& matrix, size_t first) {
    const auto place = [&](auto shape, bool anyDirection) {
        for (size_t i = first; i < particles.array_size(); ++i) {
            const Ray ray = shape(i - first);
            EmitterStoreData(matrix, state.emitterScale, particles, i, ray.position, ray.direction, _random,
                             anyDirection);
        }
    };
    switch (type) {
        case SphereVolume:
        case SphereSurface:
        case HemisphereVolume:
        case HemisphereSurface:
            return place(sphere(*this, _random), randomDirection);
        case ConeBase:
        case ConeBaseRim:
            return place(cone(*this, _random), false);
        case ConeVolume:
        case ConeRimVolume:
            return place(cone(*this, _random), randomDirection);
        case Box:
            return place(box(*this, _random), randomDirection);
        case Arc:
            return place(circle(*this, _random, particles.array_size() - first), randomDirection);
    }
}

void ShapeModule::CheckConsistency() {
    type = std::clamp<int>(type, SphereVolume, LastType);
    radius = std::max(0.01f, radius);
    angle = Within(angle, 0, 90);
    for (float* side : {&length, &boxX, &boxY, &boxZ}) *side = std::max(0.f, *side);
}

}  // namespace PXS
