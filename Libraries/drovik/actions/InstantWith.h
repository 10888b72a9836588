#pragma once

#include "engine/actions/Action.h"

namespace drovik {

/// An instant action that holds what it was made with. `Self` says in `update` what it does.
///
///     class Rename : public InstantWith<Rename, std::string> {
///     public:
///         void update(float) override { getTarget()->setName(_data); }
///     };
///     node->runAction(Rename::create("gem"));
template <class Self, class Data>
class InstantWith : public engine::InstantAction {
public:
    static Self* create(Data data) { return engine::create<Self>(&InstantWith::initWith, std::move(data)); }
    engine::Action* clone() const override { return create(_data); }

protected:
    bool initWith(Data data) {
        _data = std::move(data);
        return initWithDuration(0);
    }

    /// The node as another type, or null.
    template <class T>
    T* targetAs() const {
        return dynamic_cast<T*>(getTarget());
    }

    Data _data{};
};

}  // namespace drovik
