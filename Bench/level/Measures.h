#pragma once

#include <vector>

/// Each measurement plays in a process of its own, where nothing is warm yet, and with a stepped clock, so that a frame
/// has the same work each time. Times are processor time in ms, as other programs disturb all others. Empty when a
/// level can't be played.
namespace measures {

/// From the launch of a level to the end of its first frame, on all threads and with the driver's work.
std::vector<double> openLevel(int level);

/// A frame of the largest level while nobody touches it, and how many frames pass until a touch is seen.
struct Rest {
    enum { Time, Allocations, DrawCalls, FramesToAnswer };
};
std::vector<double> restInLevel();

/// The frames in which sixty equal gems are taken up, sent off and land.
std::vector<double> sendSixtyGems();

}  // namespace measures
