#pragma once

#include <cstdint>

#include "deruvo/model/SubscribeModel.h"

namespace Vellora {

struct LifeChangedEvent {
    int oldLives = 0;
    int newLives = 0;
};

class ILifeModel : public SubscribeModel {
public:
    using Handler = Subscribers<LifeChangedEvent>::Handler;

    virtual int getLives() const = 0;
    virtual void addLives(int amount) = 0;
    /// False when none is left.
    virtual bool consumeLife() = 0;
    /// 0: lives don't come back by themselves here.
    virtual int64_t getNextLifeRestorationTimestamp() const = 0;
    /// Changes of this model are silent; the handler waits for one that isn't.
    virtual void subscribeLifeChanged(const void* owner, Handler handler) = 0;
};

/// The puzzle's own lives. Those of the map have nothing to do with them.
class LifeModel : public ILifeModel {
public:
    int getLives() const override { return _lives; }
    void addLives(int amount) override { _lives += amount; }
    bool consumeLife() override { return _lives > 0 && _lives--; }
    int64_t getNextLifeRestorationTimestamp() const override { return 0; }
    void subscribeLifeChanged(const void* owner, Handler handler) override {
        _subscribers.add(owner, std::move(handler));
    }

private:
    int _lives = 5;
    Subscribers<LifeChangedEvent> _subscribers{*this};
};

}  // namespace Vellora
