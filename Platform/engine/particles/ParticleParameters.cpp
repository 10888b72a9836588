#include "engine/particles/ParticleParameters.h"

#include <algorithm>
#include <iterator>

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

Vec2* ParticleParameters::findPair(std::string_view name) {
    const auto found = std::ranges::find(Pairs, name, &Pair::name);
    return found == std::end(Pairs) ? nullptr : &(this->*found->place);
}

}  // namespace engine
