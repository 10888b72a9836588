#pragma once

#include <cstddef>

namespace engine {

/// How many jobs are scheduled now. Tests compare it to find what was left behind.
inline size_t scheduledJobs = 0;

}  // namespace engine
