#pragma once

#include <functional>
#include <string>
#include <vector>

constexpr double FrameTime = 1000 / 60.0;

/// What some work has cost this thread.
struct Cost {
    double time = 0;                ///< In ms, without what the drawing driver does.
    std::vector<std::string> disk;  ///< The files that it opened, and "sync" for each wait until one was written.
};

Cost costOf(const std::function<void()>& work);
/// Plays frames until `isOver`. Answers the longest one's time, and what all of them did on the disk.
Cost worstFrame(const std::function<bool()>& isOver);
