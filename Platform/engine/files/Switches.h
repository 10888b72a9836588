#pragma once

namespace engine {

/// How the engine treats what scene files leave open. The program sets these once, before its first scene.
struct Switches {
    bool singlePicturesIntoFrameCache = false;  ///< A name that is no frame but a file becomes one.
    bool particlesRestartWhenShown = false;
    bool particleEmissionRateKept = false;  ///< When the number of particles changes.
    bool picturesOnTwoThreads = false;      ///< Decoding of pictures that are loaded asynchronously.
};
inline Switches switches;

}  // namespace engine
