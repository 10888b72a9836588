#pragma once

#include <string>

#include "text/batching/sheets/PackedSprite.h"

/// Places for a developer's breakpoints while packs are timed and looked into. They do nothing.
namespace pkr {

inline void timeUsedLog(const std::string& step) {}
inline void timeUsedLogM(const std::string& step) {}
inline void printTextureCachesInfo() {}
inline void outputSprite(const Sprite& sprite) {}

}  // namespace pkr
