#include "hollix_sdk/HolliXClass/Classes_Ad/loading/AdPreloaderTemp.h"

namespace ad {

void AdPreloaderTemp::_preloadAll() {
    _updatePreloadIdx();
    if (!preloadPools(!_isHasAdmobBid())) _requestPriceAll();
}

void AdPreloaderTemp::_cbPoolPreloadFinished(AdPool* pool, const engine::Vector<AdAdapter>&) {
    if (!reportFinishedPools()) return;
    // That pool runs only in the place of a failed bid, so the bidders have been asked.
    if (_isHasAdmobBid() && pool->_name == Admob)
        _prepareAuction();
    else
        _requestPriceAll();
}

void AdPreloaderTemp::_prepareAuction() const {
    if (isPoolPreloadFinished(Admob)) AdPreloader::_prepareAuction();
}

}  // namespace ad
