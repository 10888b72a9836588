#pragma once

#include <algorithm>
#include <vector>

namespace dsi_activity {

/// What all models are: made by their `create`, ended by `release`, and watched by observers that they don't own.
template <class Observer>
class Observed {
public:
    virtual ~Observed() = default;
    void release() { delete this; }

    /// Observers are told in the order in which they came. Again is harmless.
    void registerObserver(Observer* observer) {
        if (observer && !isObserver(observer)) _observers.push_back(observer);
    }
    void unregisterObserver(Observer* observer) { std::erase(_observers, observer); }

protected:
    /// Observers may come and go meanwhile.
    template <class Operation, class... Arguments>
    void tell(Operation operation, const Arguments&... arguments) const {
        for (Observer* observer : std::vector(_observers))
            if (isObserver(observer)) (observer->*operation)(arguments...);
    }

private:
    bool isObserver(Observer* observer) const { return std::ranges::find(_observers, observer) != _observers.end(); }

    std::vector<Observer*> _observers;
};

}  // namespace dsi_activity
