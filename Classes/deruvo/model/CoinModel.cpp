#include "deruvo/model/CoinModel.h"

namespace Vellora {

bool CoinModel::spendCoins(int amount) {
    if (_coins < amount) return false;
    addCoins(-amount);
    return true;
}

void CoinModel::setCoins(int value) {
    _notifyCoinChanged(value - std::exchange(_coins, value));
}

void CoinModel::subscribeCoinChanged(const void* owner, Handler handler) {
    _subscribers.add(owner, std::move(handler));
}

}  // namespace Vellora
