#include "particles/noise/CurlNoise.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <span>

namespace CurlNoise {

namespace {

using Volumes = std::span<const Volume>;

CurlSettings shared;

struct Nearest {
    float distance = std::numeric_limits<float>::max();
    const Volume* volume = nullptr;
};

Nearest findNearest(const Vector3& point, Volumes volumes) {
    Nearest nearest;
    for (const Volume& volume : volumes) {
        const float distance = volume.DistanceToSurface(point);
        if (distance < nearest.distance) nearest = {distance, &volume};
    }
    return nearest;
}

/// 1 where the flow is free, 0 on a surface, -1 deep inside.
float freedom(float distance) {
    return 2 * fade(std::clamp((distance + 1) * 0.5f, 0.f, 1.f)) - 1;
}

Vector3 along(int axis, float length) {
    Vector3 step(0);
    step[axis] = length;
    return step;
}

Vector3 findNormal(const Vector3& point, Volumes volumes, const Nearest& nearest) {
    if (!nearest.volume) return Vector3(0);
    if (shared.approximateObstacleNormal) return point + Vector3(nearest.volume->transform[3]);
    Vector3 rise;
    for (int axis = 0; axis < 3; ++axis)
        rise[axis] = findNearest(point + along(axis, 0.01f), volumes).distance - nearest.distance;
    return rise == Vector3(0) ? rise : glm::normalize(rise);
}

/// Near a surface only what stands upright on it is left, so that its curl runs along it.
Vector3 potential(const Vector3& point, Volumes volumes) {
    const Nearest nearest = findNearest(point, volumes);
    const Vector3 normal = findNormal(point, volumes, nearest);
    const Vector3 noise(PerlinNoise3::Noise(point, 1, 1, 0, 0).value);
    const float free = freedom(nearest.distance);
    return free * noise + (1 - free) * normal * glm::dot(normal, noise);
}

}  // namespace

float Volume::DistanceToSurface(const Vector3& point) const {
    const Vector3 own(transform * engine::Vec4(point, 1));
    if (shape == Sphere) return glm::length(own) - extents.x;
    if (shape == Cylinder) {
        const glm::vec2 beyond(std::hypot(own.x, own.z) - extents.x, std::abs(own.y) - extents.y / 2);
        return std::min(std::max(beyond.x, beyond.y), 0.f) + glm::length(glm::max(beyond, 0.f));
    }
    const Vector3 beyond = glm::abs(own) - extents;
    return std::min(std::max({beyond.x, beyond.y, beyond.z}), 0.f) + glm::length(glm::max(beyond, 0.f));
}

void SetCurlSettings(const CurlSettings& settings) {
    shared = settings;
}

Vector3 ComputeCurlWithoutObstacles(const Vector3& point) {
    const auto slope = [&](const Vector3& offset) {
        return PerlinNoise3::Noise(point + offset, shared.frequency, shared.octaves, shared.lacunarity,
                                   shared.persistence)
            .gradient;
    };
    const Vector3 x = slope({0, 0, 0}), y = slope({31.341f, -43.23f, 12.34f}), z = slope({-231.341f, 124.23f, -54.34f});
    return {z.y - y.z, x.z - z.x, y.x - x.y};
}

Vector3 ComputeCurl(const Vector3& point, const Volume* volumes, unsigned count) {
    const Volumes all(volumes, count);
    if (freedom(findNearest(point, all).distance) >= 1) return ComputeCurlWithoutObstacles(point);

    constexpr float Step = 1e-4f;
    const auto change = [&](int axis) {
        return (potential(point + along(axis, Step), all) - potential(point - along(axis, Step), all)) / (2 * Step);
    };
    const Vector3 byX = change(0), byY = change(1), byZ = change(2);
    return {byY.z - byZ.y, byZ.x - byX.z, byX.y - byY.x};
}

}  // namespace CurlNoise
