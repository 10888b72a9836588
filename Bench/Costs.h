#pragma once

#include <functional>
#include <string>
#include <vector>

constexpr double FrameTime = 1000 / 60.0;

/// What some work has cost this thread.
struct Cost {
    double time = 0;  ///< In ms, without what the drawing driver does.
    size_t allocations = 0, drawCalls = 0;
    std::vector<std::string> disk;  ///< The files that it opened, and "sync" for each wait until one was written.
};

/// Of this thread, in ms, without what the drawing driver does.
double timeSoFar();
Cost costOf(const std::function<void()>& work);
/// Plays frames until `isOver`. Answers the most that one took, and what all of them did on the disk.
Cost worstFrame(const std::function<bool()>& isOver);

/// The processor time of all threads for a frame with its pixels, which only a picture makes the driver fill.
double timeOfWholeFrame();
