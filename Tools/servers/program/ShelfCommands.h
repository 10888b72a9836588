#pragma once

#include <optional>
#include <string>
#include <vector>

#include "servers/Shelf.h"

/// Carries out "patch …" or "set …" and prints what came of it. Answers the exit code; nothing when the words are no
/// such command.
std::optional<int> runShelfCommand(std::vector<std::string> words, const servers::Shelf& shelf,
                                   const std::string& assets);
