#pragma once

#include <cstdint>

/// The program's one random source, a 32-bit Mersenne Twister. Tests seed it.
namespace base::chance {

void seed(uint32_t value);

/// The next raw 32 bits; also the way to seed a generator of one's own.
uint32_t bits();

/// One raw output times 2^-32, from 0 to 1.
float unit();

/// A whole number from `low` to `high`, both included, each as likely as the others. `low` when `high` is below it.
int64_t integer(int64_t low, int64_t high);

/// From `low` to `high`.
float between(float low, float high);

}  // namespace base::chance
