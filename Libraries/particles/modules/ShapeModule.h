#pragma once

#include "particles/modules/Module.h"

namespace PXS {

/// Where particles start, and in which direction. Half spheres and cones open along z.
struct ShapeModule : ParticleSystemModule {
    enum Type {
        SphereVolume,
        SphereSurface,
        HemisphereVolume,
        HemisphereSurface,
        ConeBase,
        Box,
        None,
        ConeBaseRim,
        ConeVolume,
        ConeRimVolume,
        Arc,
        LastType,  ///< No shape either.
    };

    ShapeModule() : ParticleSystemModule(true) {}

    void AwakeFromLoad(const ReadOnlyState& ro) { ResetSeed(ro); }
    void ResetSeed(const ReadOnlyState& ro) { _random = Rand(ro.TakeSeed()); }
    Rand& GetRandom() { return _random; }

    /// Moves and turns the particles from `first` on. They keep their speed.
    void Start(const State& state, Particles& particles, const Mat4& matrix, size_t first);
    /// Replaces the box by one around the shape and the ways of its particles, which fly so far at least and at most.
    void CalculateProceduralBounds(PXS::Box& bounds, const Vec3& emitterScale, Vec2 reach) const;

    // No shape is made of a mesh.
    void DidDeleteMesh(RParticleSystem*) {}
    void DidModifyMeshData() {}

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(type, "type");
        archive.Transfer(radius, "radius");
        archive.Transfer(radiusThickness, "radiusThickness");
        archive.Transfer(angle, "angle");
        archive.Transfer(length, "length");
        archive.Transfer(boxX, "boxX");
        archive.Transfer(boxY, "boxY");
        archive.Transfer(boxZ, "boxZ");
        archive.Transfer(randomDirection, "randomDirection");
    }

    int type = ConeBase;
    float radius = 1;
    float radiusThickness = 1;  ///< The share of the radius that emits, from the rim inwards.
    float angle = 25;           ///< Between a cone's side and its axis.
    float length = 5;           ///< Of a cone that emits from inside.
    float arc = 360;
    bool burstSpread = false;        ///< Particles that start together share the arc evenly.
    float spreadSpaceThickness = 1;  ///< How far each may stray within its share.
    float boxX = 1, boxY = 1, boxZ = 1;
    bool randomDirection = false;

private:
    Rand _random;
};

/// Gives one particle a place in a shape and a direction, both in the shape's own space.
void EmitterStoreData(const Mat4& matrix, const Vec3& scale, Particles& particles, size_t i, const Vec3& position,
                      Vec3 direction, Rand& random, bool randomDirection);

}  // namespace PXS
