#pragma once

#include "json/Value.h"

/// Brings an ad's files into the engine's caches and takes them out again, by the record of `HollixAd::getAdResData`.
/// Two ads may use the same names, so the caches get full paths.
namespace house_ads {

/// Also puts the ad's folder before all search paths.
void cacheResources(const json::Value& record);
void removeResources(const json::Value& record);

}  // namespace house_ads
