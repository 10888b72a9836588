#pragma once

#include <string>

#include "engine/values/Containers.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

/// Keeps one adapter for each ad id, for good. The first request for an id decides what it is.
class AdAdapterFactory : public engine::Ref {
    using Text = const std::string&;

public:
    static AdAdapterFactory* getInstance();
    /// The type of a pool's units; unknown where the network has no such format.
    static AdType adTypeForPlatform(AdShowType format, Text platform);

    /// Null for an id that isn't known.
    AdAdapter* getAdapter(Text adId) const { return engine::find(_adapters, adId); }
    AdAdapter* getOrCreateAdapter(AdShowType format, Text adId, Text platform);
    AdAdapter* getOrCreateBidderAdapter(AdType type, Text adId, Text secondId, Text platform);

private:
    engine::Map<std::string, AdAdapter> _adapters;
};

}  // namespace ad
