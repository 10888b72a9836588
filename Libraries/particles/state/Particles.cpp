/*
 * Keeps the arrays of a particle set in step, so that one index means the same particle in all of
 * them. Resizing, swapping, copying and the exchange with single records hand a small visitor to
 * forEachArray, which calls it for each array in use. The flags of one set decide which optional
 * arrays take part, so a switch such as SetUsesRotationalSpeed also sizes its array at once.
 * Moving and blending need only a few arrays and name them directly.
 */
#include "particles/state/Particles.h"

namespace PXS {

namespace {

using Set = ParticleSystemParticles;
using Record = ParticleSystemParticle;

/// Calls `visit` with the same member of each holder, sets and records alike, for every array that `set` uses.
template <class Visit, class... Holders>
void forEachArray(const Set& set, bool axis, bool accumulators, Visit visit, Holders&... holders) {
    // The order of these calls is also the order in which array_assign_external lays the arrays
    // out in a buffer. A property left out here would miss every resize, swap and copy.
    visit(holders.position...);
    visit(holders.velocity...);
    visit(holders.animatedVelocity...);
    visit(holders.rotation...);
    if (set.usesRotationalSpeed) visit(holders.rotationalSpeed...);
    visit(holders.size...);
    visit(holders.color...);
    visit(holders.randomSeed...);
    visit(holders.lifetime...);
    visit(holders.startLifetime...);
    if (axis) visit(holders.axisOfRotation...);
    for (size_t i = 0; accumulators && i < set.numEmitAccumulators; ++i) visit(holders.emitAccumulator[i]...);
}

template <class Visit, class Own, class... Others>
void forEachArray(Visit visit, Own& set, Others&... others) {
    // The first holder also supplies the flags, so a further set must have each optional array
    // that the first one uses.
    forEachArray(set, set.usesAxisOfRotation, true, visit, set, others...);
}

}  // namespace

void ParticleSystemParticles::SetUsesAxisOfRotation() {
    usesAxisOfRotation = true;
    // A second call turns the axes of all present particles back to Y.
    axisOfRotation.assign(array_size(), {0, 1, 0});
}

void ParticleSystemParticles::SetUsesRotationalSpeed() {
    usesRotationalSpeed = true;
    rotationalSpeed.assign(array_size(), 0);
}

void ParticleSystemParticles::SetUsesEmitAccumulator(size_t count) {
    count = std::min(count, MostEmitAccumulators);
    // Only accumulators that come into use are zeroed, the others keep their sums: going from 1 to
    // 2 clears index 1 and leaves index 0 alone.
    for (size_t i = numEmitAccumulators; i < count; ++i) InitializeEmitAccumulator(emitAccumulator[i], array_size());
    numEmitAccumulators = count;
}

void ParticleSystemParticles::Move(size_t from, size_t to, float dt) {
    for (size_t i = from; i < to; ++i) position[i] += GetTotalVelocity(i) * dt;
    for (size_t i = from; usesRotationalSpeed && i < to; ++i) rotation[i] += rotationalSpeed[i] * dt;
}

void ParticleSystemParticles::array_resize(size_t count) {
    forEachArray([=](auto& array) { array.resize(count); }, *this);
}

void ParticleSystemParticles::element_swap(size_t i, size_t j) {
    forEachArray([=](auto& array) { std::swap(array[i], array[j]); }, *this);
}

void ParticleSystemParticles::element_assign(size_t to, size_t from) {
    forEachArray([=](auto& array) { array[to] = array[from]; }, *this);
}

void ParticleSystemParticles::array_assign(const Set& other) {
    forEachArray([](auto& own, const auto& others) { own = others; }, *this, other);
}

void ParticleSystemParticles::array_assign_external(void* buffer, size_t count) {
    const auto place = [&]<class T>(dynamic_array<T>& array) {
        // The visitor is passed on by value, but it holds buffer by reference, so each array
        // starts where the one before it ended.
        array.assign_external(static_cast<T*>(buffer), count);
        buffer = array.end();
    };
    forEachArray(place, *this);
}

void ParticleSystemParticles::array_merge_preallocated(const Set& other, size_t offset, bool copyAxis,
                                                       bool copyAccumulators) {
    if (!other.array_size()) return;
    // Nothing grows here: each visited array needs room for offset plus the size of other, which
    // AddStagingBuffer provides by resizing first.
    const auto copy = [=](auto& own, const auto& others) { std::ranges::copy(others, own.begin() + offset); };
    forEachArray(*this, copyAxis, copyAccumulators, copy, *this, other);
}

void ParticleSystemParticles::array_lerp(Set& out, const Set& a, const Set& b, float t) {
    // Only a decides whether speeds are blended and how many particles there are, so b must match
    // it in both.
    if (a.usesRotationalSpeed && !out.usesRotationalSpeed) out.SetUsesRotationalSpeed();
    out.array_resize(a.array_size());
    const auto blend = [&](auto array) {
        for (size_t i = 0; i < out.array_size(); ++i) (out.*array)[i] = Lerp((a.*array)[i], (b.*array)[i], t);
    };
    for (const auto array : {&Set::position, &Set::velocity, &Set::animatedVelocity}) blend(array);
    for (const auto array : {&Set::rotation, &Set::lifetime}) blend(array);
    if (a.usesRotationalSpeed) blend(&Set::rotationalSpeed);
}

Record ParticleSystemParticles::GetParticle(size_t i) const {
    Record particle;
    // Members whose array is not in use keep the defaults of Record, such as the axis {0, 0, 1}.
    forEachArray([=](const auto& array, auto& value) { value = array[i]; }, *this, particle);
    return particle;
}

void ParticleSystemParticles::SetParticle(size_t i, const Record& particle) {
    forEachArray([=](auto& array, const auto& value) { array[i] = value; }, *this, particle);
}

void ParticleSystemParticles::AddParticle(const Record& particle) {
    Record fresh = particle;
    fresh.animatedVelocity = Vec3(0);
    fresh.emitAccumulator = {};
    forEachArray([](auto& array, const auto& value) { array.append() = value; }, *this, fresh);
}

void ParticleSystemParticles::CopyFromArrayAOS(const Record* records, size_t count) {
    // SetParticle writes over existing elements, so the set must already hold count particles.
    for (size_t i = 0; i < count; ++i) SetParticle(i, records[i]);
}

void ParticleSystemParticles::CopyToArrayAOS(Record* records, size_t count) const {
    for (size_t i = 0; i < count; ++i)
        forEachArray([=](const auto& array, auto& value) { value = array[i]; }, *this, records[i]);
}

void ParticleSystemParticlesTempData::element_swap(size_t i, size_t j) {
    std::swap(color[i], color[j]);
    std::swap(size[i], size[j]);
    if (!sheetIndex.empty()) std::swap(sheetIndex[i], sheetIndex[j]);
}

}  // namespace PXS
