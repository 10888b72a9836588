#pragma once

#include <filesystem>
#include <string>

/// Writes everything below `assets` in the packed form to `target`, enciphered for the application of that package
/// name. Tells what failed.
bool packResources(const std::filesystem::path& assets, const std::filesystem::path& target,
                   const std::string& packageName);
