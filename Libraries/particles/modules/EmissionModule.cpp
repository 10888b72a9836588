#include "particles/modules/EmissionModule.h"

namespace PXS {

namespace {

constexpr float Slack = 0.0001f;
constexpr float MostAtOnce = 1e8f;

size_t takeWhole(ParticleSystemEmissionState& state, float due) {
    due = Within(due, 0, MostAtOnce);
    const float total = state.toEmitAccumulator + due, whole = std::trunc(total);
    state = {due < Slack ? 1 : 1 / due, total - whole};
    return size_t(whole);
}

size_t countBursts(const ParticleSystemEmissionData& data, float from, float to) {
    size_t count = 0;
    for (size_t i = 0; i < data.m_BurstCount; ++i)
        if (const float time = data.burstTimes[i]; time == to || (time < to && time - from > -Slack))
            count += data.burstCounts[i];
    return count;
}

}  // namespace

Emitted EmissionModule::Emit(const ReadOnlyState& ro, ParticleSystemEmissionState& state,
                             const ParticleSystemEmissionData& data, const Vec3& velocity, float fromT, float toT,
                             float deltaTime, float length) {
    const auto rate = [&](float time) { return std::max(0.f, Evaluate(data.rate, length > 0 ? time / length : 0, 1)); };
    if (data.m_Type == data.OverDistance) {
        const size_t count = takeWhole(state, rate(toT) * deltaTime * glm::length(ro.WithoutGlobalScale(velocity)));
        return {count, count};
    }
    const float from = std::max(0.f, fromT), to = std::max(0.f, toT);
    if (to >= from) {
        const size_t count = takeWhole(state, (to - from) * rate(to));
        return {count + countBursts(data, from, to), count};
    }
    const size_t count = takeWhole(state, to * rate(to) + (length - from) * rate(length));
    return {count + countBursts(data, 0, to) + countBursts(data, from, length + Slack), count};
}

void EmissionModule::CheckConsistency() {
    data.rate.LimitScalar(0);
    for (size_t i = 0; i < data.m_BurstCount; ++i) data.burstTimes[i] = std::max(0.f, data.burstTimes[i]);
}

}  // namespace PXS
