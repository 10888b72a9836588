#pragma once

#include <vector>

#include "Score.h"

namespace tones {

/// Left and right samples in turn, at the common rate.
using Stereo = std::vector<float>;

/// Plays all notes of a piece. A loop has exactly the length of its beats; a sound ends when it has faded away.
Stereo render(const Piece& piece);

/// Adds the echo of a small room. In a loop it goes on from the end into the beginning.
void addRoom(Stereo& stereo, double level, bool isLoop);

std::vector<float> toMono(const Stereo& stereo);

}  // namespace tones
