#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

namespace Vellora {

/// Base of every model that tells others of its changes.
class SubscribeModel {
public:
    SubscribeModel() = default;
    virtual ~SubscribeModel() = default;
    SubscribeModel(const SubscribeModel&) = delete;
    SubscribeModel& operator=(const SubscribeModel&) = delete;

    /// Ends everything that `owner` subscribed to in this model.
    virtual void unsubscribe(const void* owner) {
        for (const auto& hook : _unsubscribeHooks) hook(owner);
    }

private:
    template <class Event>
    friend class Subscribers;
    std::vector<std::function<void(const void* owner)>> _unsubscribeHooks;
};

/// The handlers of one event of a model, each with the owner that subscribed it.
template <class Event>
class Subscribers {
public:
    using Handler = std::function<void(const Event& event)>;

    explicit Subscribers(SubscribeModel& model) {
        model._unsubscribeHooks.push_back([this](const void* owner) { remove(owner); });
    }

    /// An owner may subscribe several times.
    void add(const void* owner, Handler handler) {
        _entries.push_back(std::make_shared<Entry>(Entry{owner, std::move(handler)}));
    }

    /// Calls the handlers in the order in which they came. They may subscribe, unsubscribe and publish meanwhile; who
    /// is removed hears no more, who is new hears the next event.
    void publish(const Event& event) const {
        for (const auto& entry : std::vector(_entries))
            if (entry->handler && !entry->removed) entry->handler(event);
    }

private:
    struct Entry {
        const void* owner;
        Handler handler;
        bool removed = false;
    };

    void remove(const void* owner) {
        std::erase_if(_entries, [owner](const auto& entry) { return entry->removed = entry->owner == owner; });
    }

    std::vector<std::shared_ptr<Entry>> _entries;
};

}  // namespace Vellora
