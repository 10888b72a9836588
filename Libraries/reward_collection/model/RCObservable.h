#pragma once

#include <functional>
#include <typeindex>
#include <unordered_map>

namespace rc {

/// Tells events to those who have subscribed to their type, inside the call. An owner has one callback for each type.
class RCObservable {
public:
    virtual ~RCObservable() = default;

    /// Takes the place of the owner's earlier callback.
    template <class Event>
    void subscribe(void* owner, std::function<void(const Event&)> callback) {
        _subscribers[typeid(Event)][owner] = [callback = std::move(callback)](const void* event) {
            if (callback) callback(*static_cast<const Event*>(event));
        };
    }

    /// From all types.
    void unsubscribe(void* owner) {
        for (auto& [type, owners] : _subscribers) owners.erase(owner);
        std::erase_if(_subscribers, [](const auto& entry) { return entry.second.empty(); });
    }

    template <class Event>
    void publishEvent(const Event& event) const {
        const auto found = _subscribers.find(typeid(Event));
        if (found == _subscribers.end()) return;
        for (const auto& [owner, callback] : Owners(found->second)) callback(&event);
    }

private:
    using Owners = std::unordered_map<void*, std::function<void(const void* event)>>;

    std::unordered_map<std::type_index, Owners> _subscribers;
};

}  // namespace rc
