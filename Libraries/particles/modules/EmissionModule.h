#pragma once

#include "particles/curves/Counts.h"
#include "particles/modules/Module.h"

namespace PXS {

/// How many particles are due. The first `continuous` of them are spread over the step; the rest come from bursts.
struct Emitted {
    size_t amount = 0, continuous = 0;
};

/// How many particles a system emits.
struct EmissionModule : ParticleSystemModule {
    EmissionModule() : ParticleSystemModule(true) {}

    /// Between two times of a cycle that is `length` long; `toT` lies before `fromT` when the cycle began anew. A burst
    /// on the border of two steps fires in both.
    static Emitted Emit(const ReadOnlyState& ro, ParticleSystemEmissionState& state,
                        const ParticleSystemEmissionData& data, const Vec3& velocity, float fromT, float toT,
                        float deltaTime, float length);

    void CheckConsistency();
    template <class Archive>
    void Transfer(Archive& archive) {
        ParticleSystemModule::Transfer(archive);
        archive.Transfer(data.m_Type, "m_Type");
        archive.Transfer(data.rate, "rate");
        archive.TransferNumbered(data.burstCounts, "cnt");
        archive.TransferNumbered(data.burstTimes, "time");
        archive.Transfer(data.m_BurstCount, "m_BurstCount");
        data.m_BurstCount = uint8_t(CountThatFits(data.m_BurstCount, data.MostBursts, "bursts"));
    }

    ParticleSystemEmissionData data;
};

}  // namespace PXS
