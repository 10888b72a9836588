#pragma once

#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloader.h"

namespace ad {

/// The serial kind: bidders are asked only when every pool has finished.
class AdPreloaderTemp : public AdPreloader {
protected:
    void _preloadAll() override;
    void _cbPoolPreloadFinished(AdPool* pool, const engine::Vector<AdAdapter>& loaded) override;
    void _prepareAuction() const override;
};

}  // namespace ad
