#pragma once

#include "particles/noise/PerlinNoise3.h"

/// A field of velocities that swirls like a fluid, with neither sources nor sinks: the curl of noise.
namespace CurlNoise {

struct CurlSettings {
    bool approximateObstacleNormal = true;  ///< Goes by where the nearest obstacle stands, and measures no surface.
    float frequency = 1;
    int octaves = 2;
    float lacunarity = 2, persistence = 0.5f;
};

/// An obstacle that the flow runs along. Its transform brings a point of the world into its own space.
struct Volume {
    enum Shape { Sphere = 0, Cylinder = 1, Box = 2 };

    Volume(const Matrix4& transform, float radius) : shape(Sphere), extents(radius), transform(transform) {}
    /// Its axis is y.
    Volume(const Matrix4& transform, float radius, float height)
        : shape(Cylinder), extents(radius, height, 0), transform(transform) {}
    Volume(const Matrix4& transform, const Vector3& halfExtents)
        : shape(Box), extents(halfExtents), transform(transform) {}

    /// Below 0 inside.
    float DistanceToSurface(const Vector3& point) const;

    int shape;
    Vector3 extents;
    Matrix4 transform;
};

/// Holds for the whole program until it is set again.
void SetCurlSettings(const CurlSettings& settings);

Vector3 ComputeCurlWithoutObstacles(const Vector3& point);
/// As `ComputeCurlWithoutObstacles` from 1 outside every volume on.
Vector3 ComputeCurl(const Vector3& point, const Volume* volumes, unsigned count);

}  // namespace CurlNoise
