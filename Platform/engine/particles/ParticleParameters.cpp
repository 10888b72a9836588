/*
 * Works out the emission rate that keeps the total alive, and finds a pair of values by its name
 * in scene files. The names stand in a table of member pointers, so one table serves every object.
 */
#include "engine/particles/ParticleParameters.h"

#include <algorithm>
#include <iterator>
#include <limits>

namespace engine {

namespace {

struct Pair {
    std::string_view name;
    Vec2 ParticleParameters::*place;
};

constexpr Pair Pairs[] = {
    {"posVar", &ParticleParameters::positionVariance},
    {"gravity", &ParticleParameters::gravity},
    {"speed", &ParticleParameters::speed},
    {"life", &ParticleParameters::life},
    {"startSize", &ParticleParameters::startSize},
    {"endSize", &ParticleParameters::endSize},
    {"startSpin", &ParticleParameters::startSpin},
    {"endSpin", &ParticleParameters::endSpin},
    {"angle", &ParticleParameters::angle},
    {"tangentialAccel", &ParticleParameters::tangentialAccel},
    {"radialAccel", &ParticleParameters::radialAccel},
    {"startRadius", &ParticleParameters::startRadius},
    {"endRadius", &ParticleParameters::endRadius},
    {"rotatePerSecond", &ParticleParameters::rotatePerSecond},
};

}  // namespace

float ParticleParameters::getFullRate() const {
    // A total of 150 with a life of 3 seconds gives 50 a second.
    if (life.x > 0) return float(total) / life.x;
    // A life of 0 that varies has no finite rate; a negative life, or 0 without variance, emits
    // nothing.
    return life.x == 0 && life.y > 0 ? std::numeric_limits<float>::infinity() : 0;
}

Vec2* ParticleParameters::findPair(std::string_view name) {
    const auto found = std::ranges::find(Pairs, name, &Pair::name);
    // Points into this object, so writing through it changes the parameter itself.
    return found == std::end(Pairs) ? nullptr : &(this->*found->place);
}

}  // namespace engine
