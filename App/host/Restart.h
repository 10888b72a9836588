#pragma once

#include <span>

namespace desktop {

/// A game that asks for its restart ends as with a closed window. After this call, which is the first thing that the
/// program does, it then starts anew with the same arguments, in the same folder. Not when it plays a file of steps.
void allowRestart(std::span<char*> arguments);

}  // namespace desktop
