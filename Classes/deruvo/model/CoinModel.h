#pragma once

#include "base/Numbers.h"
#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

struct CoinChangedEvent {
    int oldCoins = 0;
    int newCoins = 0;
    int delta = 0;
};

class ICoinModel : public SubscribeModel {
public:
    using Handler = Subscribers<CoinChangedEvent>::Handler;

    virtual int getCoins() const = 0;
    virtual void addCoins(int amount) = 0;
    /// False, and nothing changes, when there are too few.
    virtual bool spendCoins(int amount) = 0;
    /// Tells of it also when nothing changed.
    virtual void setCoins(int value) = 0;
    virtual void subscribeCoinChanged(const void* owner, Handler handler) = 0;
};

/// The puzzle's purse.
class CoinModel : public ICoinModel {
public:
    int getCoins() const override { return _coins; }
    void addCoins(int amount) override { setCoins(base::addClamped(_coins, amount)); }
    bool spendCoins(int amount) override;
    void setCoins(int value) override;
    void subscribeCoinChanged(const void* owner, Handler handler) override;

private:
    void _notifyCoinChanged(int delta) const { _subscribers.publish({_coins - delta, _coins, delta}); }

    int _coins = 0;
    Subscribers<CoinChangedEvent> _subscribers{*this};
};

}  // namespace Vellora
