#pragma once

#include <bit>
#include <cstdint>

#include "base/Chance.h"
#include "engine/particles/ParticleParameters.h"
#include "engine/particles/ParticleStore.h"

namespace engine {

/// Gives new particles their values, a column at a time, with quick chance from a seed of the program's random source.
class ParticleBirth {
public:
    /// The new particles are those from `first` up to `end`.
    ParticleBirth(ParticleStore& store, size_t first, size_t end) : first(first), end(end), _store(store) {}

    /// From -1 up to 1.
    float draw() {
        _seed = _seed * 134775813u + 1;
        return std::bit_cast<float>(0x40000000u | (_seed & 0x7FFF) << 8) - 3;
    }
    /// The value x, varied by y to both sides.
    float vary(Vec2 pair) { return pair.x + pair.y * draw(); }

    /// `value` is asked for each particle's index in turn.
    template <class Column, class Value>
    void fill(Column& column, Value value) {
        for (size_t i = first; i < end; ++i) column[i] = value(i);
    }
    void fillVaried(ParticleStore::Column& column, Vec2 pair);

    // ---- What every kind of system does alike. Life comes first: the gains go by it.

    void giveLife(const ParticleParameters& parameters);
    void givePlace(const ParticleParameters& parameters);
    /// Leaves the colours at the end of life in `colorGain`, until `turnEndColorsToGains`.
    void giveColors(const ParticleParameters& parameters);
    void turnEndColorsToGains();
    void giveAccelerations(const ParticleParameters& parameters);
    /// How fast they circle and how their radius changes. The radius is given already.
    void giveCircling(const ParticleParameters& parameters);

    /// What reaches `gain` within the particle's life, which may be 0.
    float inSecond(float gain, size_t particle) const {
        return _store.timeToLive[particle] > 0 ? gain / _store.timeToLive[particle] : 0;
    }

    const size_t first, end;

private:
    ParticleStore& _store;
    uint32_t _seed = base::chance::bits();
};

}  // namespace engine
