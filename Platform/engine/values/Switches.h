#pragma once

namespace engine {

/// Process-wide settings that the engine's pictures, particles and sounds look at. The application changes them once,
/// before the first scene.
struct Switches {
    bool addSinglePicturesToFrameCache = false;  ///< A picture asked for as a frame becomes one.
    bool loadPicturesOnTwoThreads = false;
    bool restartParticlesWhenShown = false;
    bool keepParticleEmissionRate = false;  ///< Also when the number of particles changes.
    bool particlesFollowOpacity = false;    ///< Below 100 they add their light, and darken.
    bool skipHiddenParticles = false;       ///< Hidden systems neither emit nor age.
};

inline Switches switches;

}  // namespace engine
