/*
 * Draws all its numbers from one generator behind one lock, so after a seed the results depend on
 * the order of calls across threads.
 */
#include "base/Chance.h"

#include <mutex>
#include <random>

namespace base::chance {

namespace {

std::mutex lock;

std::mt19937& generator() {
    static std::mt19937 source(std::random_device{}());
    return source;
}

}  // namespace

void seed(uint32_t value) {
    std::lock_guard guard(lock);
    generator().seed(value);
}

uint32_t bits() {
    std::lock_guard guard(lock);
    return uint32_t(generator()());
}

float unit() {
    // `bits` takes the lock itself. Rounding to float can turn the largest outputs into exactly 1.
    return float(double(bits()) * 0x1p-32);
}

int64_t integer(int64_t low, int64_t high) {
    if (high <= low) return low;
    std::lock_guard guard(lock);
    return std::uniform_int_distribution<int64_t>(low, high)(generator());
}

float between(float low, float high) {
    return low + (high - low) * unit();
}

}  // namespace base::chance
