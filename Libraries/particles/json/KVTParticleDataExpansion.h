#pragma once

#include <vector>

#include "engine/particles/ParticleStore.h"

namespace vornutils {

/// What a particle of an effect file has beyond any other. A "base" is the value at birth, a "range" its change over
/// the whole life.
struct KVTParticleDataExpansion {
    using Column = engine::ParticleStore::Column;

    /// The columns grow with the store, and their values move with its particles.
    explicit KVTParticleDataExpansion(engine::ParticleStore& store) {
        for (Column* column : {&baseColorA, &colorRangeA, &width, &baseWidth, &widthRange, &height, &baseHeight,
                               &heightRange, &baseRotation, &rotationRange, &progressRate, &progress, &posZ, &speedZ,
                               &totalLife, &previousX, &previousY})
            store.attach(column);
        store.attach(&frameIndex);
        store.attach(&birthFrame);
    }
    KVTParticleDataExpansion(const KVTParticleDataExpansion&) = delete;

    Column baseColorA, colorRangeA;  ///< Red, green and blue follow no law, and need none.
    Column width, baseWidth, widthRange;
    Column height, baseHeight, heightRange;
    Column baseRotation, rotationRange;  ///< Degrees.
    Column progress, progressRate;       ///< Percent of the life, and so many in a second.
    std::vector<int> frameIndex, birthFrame;
    Column posZ, speedZ;
    Column totalLife;
    Column previousX, previousY;  ///< Where a circling particle was a step ago.
};

}  // namespace vornutils
