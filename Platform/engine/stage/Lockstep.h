#pragma once

namespace engine {

/// Where one is set, it is called in each frame between the input and what other threads have posted. Who steps the
/// clock waits here for the workers, so that a result comes in the same frame every time.
inline void (*beforePostedWork)() = nullptr;

}  // namespace engine
