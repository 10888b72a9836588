#pragma once

#include <cstddef>

/// Stands between the program and the drawing driver, and notes what the driver does.
namespace driver {

/// What the driver took of this thread's processor time, in ms. Cheap calls that only note a state for it count as the
/// program's own.
double getTimeInside();

size_t countDrawCalls();

}  // namespace driver
