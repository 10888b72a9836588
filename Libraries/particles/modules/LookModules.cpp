#include "particles/modules/LookModules.h"

namespace PXS {

namespace {

template <class TimeOf>
void tint(const MinMaxGradient& gradient, Stream stream, const Particles& particles, Color4B* colors, size_t from,
          size_t to, TimeOf timeOf) {
    UpdateTpl(gradient, [&](auto evaluate) {
        for (size_t i = from; i < to; ++i)
            colors[i] =
                Modulate(colors[i], evaluate(timeOf(i), Rand::ToByte(RandomOf(particles.randomSeed[i], stream).Get())));
    });
}

Color4B colorOf(const MinMaxGradient& gradient, Stream stream, const ParticleSystemParticle& particle, float t) {
    return gradient.Evaluate(t, Rand::ToByte(RandomOf(particle.randomSeed, stream).Get()));
}

auto scale(float* sizes) {
    return [sizes](size_t i, float factor) { sizes[i] *= std::max(0.f, factor); };
}

/// As the loops do: there, two constants go by all of their keys.
float factorOf(const MinMaxCurve& curve, Stream stream, const ParticleSystemParticle& particle, float t) {
    float factor = 0;
    UpdateTpl(curve.GetEvalMode(),
              [&](auto evaluate) { factor = evaluate(curve, t, RandomOf(particle.randomSeed, stream).GetFloat()); });
    return std::max(0.f, factor);
}

float speedShareOf(const ReadOnlyState& ro, const ParticleSystemParticle& particle, Vec2 range) {
    return SpeedShare(ro, range)(particle.velocity + particle.animatedVelocity);
}

}  // namespace

void ColorModule::Update(const Particles& particles, Color4B* colors, size_t from, size_t to) const {
    tint(gradient, Stream::Color, particles, colors, from, to, ByAge(particles));
}

void ColorModule::UpdateSingle(const ParticleSystemParticle& particle, Color4B& color) const {
    color = Modulate(color, colorOf(gradient, Stream::Color, particle, particle.GetAge()));
}

void ColorBySpeedModule::Update(const ReadOnlyState& ro, const Particles& particles, Color4B* colors, size_t from,
                                size_t to) const {
    tint(gradient, Stream::ColorBySpeed, particles, colors, from, to, BySpeed(ro, particles, range));
}

void ColorBySpeedModule::UpdateSingle(const ReadOnlyState& ro, const ParticleSystemParticle& particle,
                                      Color4B& color) const {
    color = Modulate(color, colorOf(gradient, Stream::ColorBySpeed, particle, speedShareOf(ro, particle, range)));
}

void SizeModule::Update(const Particles& particles, float* sizes, size_t from, size_t to) const {
    ForEachValue(curve, Stream::Size, particles, from, to, ByAge(particles), scale(sizes));
}

void SizeModule::UpdateSingle(const ParticleSystemParticle& particle, float& size) const {
    size *= factorOf(curve, Stream::Size, particle, particle.GetAge());
}

void SizeBySpeedModule::Update(const ReadOnlyState& ro, const Particles& particles, float* sizes, size_t from,
                               size_t to) const {
    ForEachValue(curve, Stream::SizeBySpeed, particles, from, to, BySpeed(ro, particles, range), scale(sizes));
}

void SizeBySpeedModule::UpdateSingle(const ReadOnlyState& ro, const ParticleSystemParticle& particle,
                                     float& size) const {
    size *= factorOf(curve, Stream::SizeBySpeed, particle, speedShareOf(ro, particle, range));
}

}  // namespace PXS
