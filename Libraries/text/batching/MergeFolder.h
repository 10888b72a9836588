#pragma once

#include <string>

namespace mtp {

/// Below the folder that no cloud takes along.
inline constexpr const char* MergeFolder = "mergeTexture/";

/// Where merged sheets and smaller fonts lie; ends in "/". Makes the folder, and lets its files be found by bare name
/// while batching is on.
std::string useMergeFolder();

}  // namespace mtp
