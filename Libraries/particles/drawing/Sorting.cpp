#include "particles/drawing/Sorting.h"

namespace PXS {

void GenerateSortIndices(dynamic_array<ParticleSort>& records, const Vec3& direction,
                         const ParticleSystemParticles& particles, int mode) {
    records.resize(particles.array_size());
    for (size_t i = 0; i < records.size(); ++i) {
        const float age = particles.startLifetime[i] - particles.lifetime[i];
        const float key = mode == SortDistance       ? glm::dot(particles.position[i], direction)
                          : mode == SortAgeAscending ? age
                                                     : -age;
        records[i] = {int(i), int(Within(key * 40000, -2e9f, 2e9f))};
    }
}

void Sort(const Mat4& toWorld, ParticleSystemParticles& particles, int mode, dynamic_array<ParticleSort>& records,
          ParticleSystemParticlesTempData* look) {
    if (mode < SortDistance || mode > SortAgeDescending) return;
    GenerateSortIndices(records, {toWorld[0].z, toWorld[1].z, toWorld[2].z}, particles, mode);
    // Equal keys keep their order, or they would flicker.
    std::ranges::sort(records, [](const ParticleSort& a, const ParticleSort& b) {
        return a.key == b.key ? a.index < b.index : ParticleSort::CompareValue(a, b);
    });

    // From here on the key of a particle's record is the place that it goes to.
    for (size_t place = 0; place < records.size(); ++place) records[size_t(records[place].index)].key = int(place);
    for (size_t i = 0; i < records.size(); ++i) {
        for (size_t place; (place = size_t(records[i].key)) != i;) {
            std::swap(records[i], records[place]);
            particles.element_swap(i, place);
            if (look) look->element_swap(i, place);
        }
    }
}

}  // namespace PXS
