#pragma once

#include <string>
#include <vector>

namespace sound {

/// Samples as the bytes of a WAV file with 16 bits a sample, at the common rate. Those of two channels take turns.
std::string toWave(const std::vector<float>& samples, int channels);

}  // namespace sound
