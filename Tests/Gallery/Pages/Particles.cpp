#include "Gallery/Page.h"
#include "engine/particles/ParticleSystemQuad.h"

namespace gallery {

static ParticleSystemQuad* particles(int total, float life) {
    ParticleSystemQuad* system = ParticleSystemQuad::createWithTotalParticles(total);
    system->setDisplayFrame(frame("spark"));
    system->setBlendFunc(BlendFunc::Premultiplied);
    ParticleParameters& all = system->getParameters();
    all.positionType = ParticleParameters::Grouped;
    all.duration = -1;
    all.life = {life, life / 4};
    all.emissionRate = total / life;
    all.sourcePosition = {};
    system->setPosition(0, 0);
    return system;
}

static const Page page({
    .order = 60,
    .title = "Particles",
    .build =
        [](Node& card) {
            ParticleSystemQuad* fountain = particles(90, 1.4f);
            ParticleParameters& up = fountain->getParameters();
            up.mode = ParticleParameters::Gravity;
            up.angle = {90, 18};
            up.speed = {150, 30};
            up.gravity = {0, -170};
            up.startSize = {20, 6};
            up.endSize = {4, 2};
            up.startColor = {0.97f, 0.55f, 0.2f, 0.9f};
            up.endColor = {0.94f, 0.3f, 0.35f, 0};
            fountain->setPosition(-60, -60);
            card.addChild(fountain);

            ParticleSystemQuad* ring = particles(70, 1.6f);
            ParticleParameters& round = ring->getParameters();
            round.mode = ParticleParameters::Radius;
            round.angle = {0, 180};
            round.startRadius = {54, 4};
            round.endRadius = {8, 0};
            round.rotatePerSecond = {140, 20};
            round.startSize = {14, 4};
            round.endSize = {6, 2};
            round.startColor = {0.35f, 0.5f, 0.95f, 0.9f};
            round.endColor = {0.6f, 0.4f, 0.9f, 0.2f};
            ring->setPosition(60, -4);
            card.addChild(ring);
        },
});

}  // namespace gallery
