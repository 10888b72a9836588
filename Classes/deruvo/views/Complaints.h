#pragma once

#include <string>

namespace Vellora {

/// Logs what is missing for the game to look right, the first time that it is missed.
void complainOnce(const std::string& text);

}  // namespace Vellora
