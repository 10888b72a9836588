/*
 * Lets an auction compare bidders and pool units through one set of questions. `_isBidder` picks
 * the source: a bidder answers from its own state and prices, a unit from its readiness and known
 * worth. An empty candidate can do neither and is priced 0.
 */
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBiddable.h"

#include "hollix_sdk/HolliXClass/AdWorth/AdWorthUtils.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/units/AdBidder.h"

namespace ad {

// The bidder can't be null, since its adapter is read at once.
AdBiddable::AdBiddable(AdBidder* bidder) : _adapter(bidder->_adapter), _isBidder(true), _bidder(bidder) {}

bool AdBiddable::isCanAuction() const {
    return _isBidder ? _bidder->_state == AdBidderState::PRICE_READY : isCanShow();
}

bool AdBiddable::isCanShow() const {
    return _isBidder ? _bidder->isCanShow() : _adapter && _adapter->isReady();
}

float AdBiddable::getRealPrice() const {
    if (_isBidder) return _bidder->_price;
    return _adapter ? AdWorthUtils::getInstance()->getEcpmForAdKey(_adapter->_adId) : 0;
}

float AdBiddable::getAuctionPrice() const {
    return _isBidder ? _bidder->getConvertedPrice() : getRealPrice();
}

float AdBiddable::getStatisticPrice() const {
    return _isBidder ? _bidder->_statisticPrice : getRealPrice();
}

float AdBiddable::getLastPrice() const {
    return _isBidder ? _bidder->_lastPrice : getRealPrice();
}

}  // namespace ad
