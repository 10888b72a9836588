#pragma once

#include "particles/state/Particles.h"

namespace PXS {

/// Who comes later lies on top.
enum ParticleSystemSortMode { SortNone, SortDistance, SortAgeAscending, SortAgeDescending };

struct ParticleSort {
    static bool CompareValue(const ParticleSort& a, const ParticleSort& b) { return a.key < b.key; }

    int index = 0, key = 0;
};

/// A record for each particle. Distances count along `direction`.
void GenerateSortIndices(dynamic_array<ParticleSort>& records, const Vec3& direction,
                         const ParticleSystemParticles& particles, int mode);

/// Reorders the particles, and their look too when there is one. `records` is room to work in.
void Sort(const Mat4& toWorld, ParticleSystemParticles& particles, int mode, dynamic_array<ParticleSort>& records,
          ParticleSystemParticlesTempData* look = nullptr);

}  // namespace PXS
