#pragma once

#include <vector>

#include "engine/values/Value.h"
#include "text/batching/areas/NameSets.h"

/// Gives back the memory of pictures that were merged.
namespace pkr {

/// Takes the frames that these sheets describe out of the cache.
void clearSpriteFramesFromDics(const std::vector<engine::Value>& sheets);

/// Drops textures that only the cache holds, a moment later: those who change over to other pictures have done so then.
void removeUnusedTexturesDely();
/// Only of these, by file name or key.
void removeUnusedTexturesDely(const mtp::Names& textures);

}  // namespace pkr
