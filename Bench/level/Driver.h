#pragma once

#include <cstddef>
#include <ctime>

/// Stands between the program and the drawing driver, and notes what the driver does.
namespace driver {

/// Processor time by a clock such as CLOCK_THREAD_CPUTIME_ID, in ms.
double getTimeOf(clockid_t clock);

/// What the driver took of this thread's time. Cheap calls that only note a state for it count as the program's own.
double getTimeInside();

size_t countDrawCalls();

}  // namespace driver
