// What the particles of an effect file are born with.

#include <algorithm>
#include <cmath>

#include "particles/json/KVTParticleSystem.h"

namespace vornutils {

using engine::ParticleBirth, engine::ParticleParameters, engine::ParticleStore, engine::Vec2;

namespace {

// Returns how far a size changes over a whole life, held so that the finished size can't fall
// below 0. A finish value of -1 means the change itself is drawn: with base 10 and finish (-1, 4),
// a draw of -0.5 gives -2. Otherwise a finish size is drawn and the base taken off: finish (30, 0)
// from base 10 gives 20.
float drawSizeRange(ParticleBirth& birth, Vec2 finish, float base) {
    if (finish.x == -1) return std::max(-base, finish.y * birth.draw());
    return std::max(0.f, birth.vary(finish)) - base;
}

}  // namespace

// The order matters. Lives come first because progress is reckoned from them, and velocity comes
// after spin because it may overwrite the rotation that was drawn there.
void KVTParticleSystem::addParticles(int count) {
    if (getEmitter().isPaused()) return;
    const ParticleParameters& parameters = getParameters();
    ParticleBirth birth = getEmitter().beget(count);
    birth.giveLife(parameters);
    giveProgressAndFrames(birth);
    birth.givePlace(parameters);
    for (size_t i = birth.first; i < birth.end; ++i) {
        _expansion.posZ[i] = birth.draw() * _settings.positionVarianceZ;
        _expansion.speedZ[i] = birth.draw() * _settings.maxSpeedZ;
    }
    giveColors(birth);
    giveSizesAndSpin(birth);
    giveStart(birth);
    if (parameters.mode == ParticleParameters::Gravity)
        giveVelocity(birth);
    else
        giveCircling(birth);
}

void KVTParticleSystem::giveProgressAndFrames(ParticleBirth& birth) {
    const TextureSheetAnimationModule* sheet = getSheet();
    const bool anyFrame = !sheet || sheet->useRandomStartFrame;
    const int frames = getSpriteFrameCount();
    for (size_t i = birth.first; i < birth.end; ++i) {
        // `timeToLive` is copied here as the length of the whole life, so `giveLife` must have
        // run.
        _expansion.totalLife[i] = getEmitter().store.timeToLive[i];
        _expansion.progress[i] = 0;
        // Progress counts in percent, so a particle that lives 4 seconds has to gain 25 a second
        // to reach 100 at its end.
        _expansion.progressRate[i] = birth.inSecond(100, i);
        // With 4 frames a draw of -0.6 gives 2.4, hence frame 2. Without a sheet the frame is also
        // drawn by chance.
        const int frame = anyFrame ? int(std::abs(birth.draw()) * float(frames)) : 0;
        // A draw of exactly 1 would land one past the last frame, so it is pulled back. The outer
        // `max` has to come last: with no frames yet, `frames - 1` is -1 and the index must still
        // be 0.
        _expansion.frameIndex[i] = _expansion.birthFrame[i] = std::max(0, std::min(frame, frames - 1));
    }
}

// Alpha is kept apart as base and range so that its law can be applied to it. The range is read
// while `colorGain` still holds the end colour, so it must be taken before `turnEndColorsToGains`.
// Alpha 1 at birth and 0.25 at the end give -0.75.
void KVTParticleSystem::giveColors(ParticleBirth& birth) {
    const ParticleStore& store = getEmitter().store;
    birth.giveColors(getParameters());
    birth.fill(_expansion.baseColorA, [&](size_t i) { return store.color[3][i]; });
    birth.fill(_expansion.colorRangeA, [&](size_t i) { return store.colorGain[3][i] - store.color[3][i]; });
    birth.turnEndColorsToGains();
}

void KVTParticleSystem::giveSizesAndSpin(ParticleBirth& birth) {
    KVTParticleDataExpansion& more = _expansion;
    for (size_t i = birth.first; i < birth.end; ++i) {
        // The base stays as drawn while the current width changes. Both are needed before the
        // ranges below, which are measured from them.
        more.width[i] = more.baseWidth[i] = std::max(0.f, birth.vary(_settings.startWidth));
        more.height[i] = more.baseHeight[i] = std::max(0.f, birth.vary(_settings.startHeight));
    }
    birth.fill(more.widthRange, [&](size_t i) { return drawSizeRange(birth, _settings.finishWidth, more.width[i]); });
    birth.fill(more.heightRange,
               [&](size_t i) { return drawSizeRange(birth, _settings.finishHeight, more.height[i]); });

    const Vec2 endSpin = getParameters().endSpin;
    birth.fillVaried(more.baseRotation, getParameters().startSpin);
    birth.fill(getEmitter().store.rotation, [&](size_t i) { return more.baseRotation[i]; });
    birth.fill(more.rotationRange, [&](size_t i) {
        // An end spin of -1 stands for "no end value", as with sizes, and the range is then the
        // variance alone. Otherwise a start of 30 and an end of 90 give 60. Spin may go below 0,
        // so nothing is clamped.
        return endSpin.x == -1 ? endSpin.y * birth.draw() : birth.vary(endSpin) - more.baseRotation[i];
    });
}

/// Free particles are spread along the way that the emitter has come, so that a trail has no gaps.
void KVTParticleSystem::giveStart(ParticleBirth& birth) {
    const Vec2 origin = getOrigin();
    Vec2 way;
    if (getPositionType() == ParticleParameters::Free)
        way = origin - std::exchange(_lastEmitWorldPosition, origin).value_or(origin);
    ParticleStore& store = getEmitter().store;
    for (size_t i = birth.first; i < birth.end; ++i) {
        // The first particle stands at the new origin and the others trail back, stopping short of
        // the old one, where the batch before began. From x 0 to 100, four particles start at 100,
        // 75, 50 and 25.
        const Vec2 start = origin - way * (float(i - birth.first) / float(birth.end - birth.first));
        store.startX[i] = start.x;
        store.startY[i] = start.y;
    }
}

float KVTParticleSystem::drawAngle(ParticleBirth& birth, size_t particle) const {
    const Vec2 angle = getParameters().angle;
    if (!_settings.angleEvenDist) return engine::toRadians(birth.vary(angle));
    // The fan is spread over the slots up to `birth.end`, not over this batch alone. With angle
    // (0, 360), slot 2 of 8 gets 90 degrees, and the draw shakes it by up to 10 times its size.
    return engine::toRadians(angle.x + angle.y / float(birth.end) * float(particle) + 10 * birth.draw());
}

void KVTParticleSystem::giveCircling(ParticleBirth& birth) {
    ParticleStore& store = getEmitter().store;
    const float flip = float(getParameters().yFlip);
    birth.fillVaried(store.radius, getParameters().startRadius);
    birth.fill(store.angle, [&](size_t i) { return drawAngle(birth, i); });
    birth.giveCircling(getParameters());
    // A circling particle needs a former place before its first step, so it is worked out from the
    // radius and angle filled above.
    birth.fill(_expansion.previousX, [&](size_t i) { return -std::cos(store.angle[i]) * store.radius[i]; });
    birth.fill(_expansion.previousY, [&](size_t i) { return -std::sin(store.angle[i]) * store.radius[i] * flip; });
}

void KVTParticleSystem::giveVelocity(ParticleBirth& birth) {
    ParticleStore& store = getEmitter().store;
    const ParticleParameters& p = getParameters();
    birth.giveAccelerations(p);
    for (size_t i = birth.first; i < birth.end; ++i) {
        // When rotation follows direction, the even fan is not used, whatever `angleEvenDist`
        // says.
        const float angle = p.rotationIsDirection ? engine::toRadians(birth.vary(p.angle)) : drawAngle(birth, i);
        const Vec2 velocity = Vec2(std::cos(angle), std::sin(angle)) * birth.vary(p.speed);
        store.velocityX[i] = velocity.x;
        store.velocityY[i] = velocity.y;
        if (p.rotationIsDirection)
            store.rotation[i] = _expansion.baseRotation[i] =
                birth.vary(p.startSpin) - engine::toDegrees(velocity.angle());
    }
}

}  // namespace vornutils
