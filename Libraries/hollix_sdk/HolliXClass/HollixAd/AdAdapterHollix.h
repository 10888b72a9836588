#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdAdapter.h"

namespace ad {

/// The unit through which a page shows one of the maker's own ads like any network's. It asks no host: it has an ad
/// when the catalogue of its position has one on the disk.
class AdAdapterHollix : public AdAdapter {
public:
    using AdAdapter::preload;
    using AdAdapter::show;

    bool isReady() override { return _isReady; }
    bool isHasAd() const;

    /// The listener hears inside this call.
    void preload(AdPreloadListener* listener) override;
    void show(AdIntersitialShowListener* listener) override;

    /// The ad that was to show could not be opened.
    void failShow();

private:
    bool _isReady = false;
};

}  // namespace ad
