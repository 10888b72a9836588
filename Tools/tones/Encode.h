#pragma once

#include <string>

#include "Synth.h"

namespace tones {

/// The bytes of an Ogg Vorbis file, the same at each call. Quality goes from -0.1 to 1.
std::string toVorbis(const Stereo& stereo, double quality);

/// False when the file can't be written.
bool writeMp3(const Stereo& stereo, const std::string& path);

}  // namespace tones
