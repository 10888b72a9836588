/*
 * Keeps registered listeners in lists by kind and sends touches, released keys and named events
 * through them. An event walks a sorted copy of its list, so handlers may add, remove or dispatch
 * while it is under way. A finger's landing is walked the same way and records who claimed it; its
 * later moves and its end go straight to those claimants. Each registration gets a new number,
 * which tells whether a listener is still registered as it was. There is no lock, so calls must
 * not come from two threads at once.
 */
#include "engine/events/EventDispatcher.h"

#include <algorithm>
#include <deque>
#include <unordered_set>

#include "base/Log.h"
#include "engine/events/ScenePlace.h"
#include "engine/nodes/Node.h"

namespace engine {

namespace {

using Listeners = std::vector<RefPtr<Listener>>;

// Together with the transparent std::equal_to<>, lets `custom` be searched by a string_view
// without building a string; both types hash alike for the same text.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

/// A finger that is down, and who claimed it, in the order of the claims.
struct Finger {
    RefPtr<Touch> touch;
    std::vector<std::pair<RefPtr<TouchListener>, uint64_t>> claims;  // with the registration that claimed
};

using TouchHandler = std::function<void(Touch*, Event*)> TouchListener::*;

}  // namespace

struct EventDispatcher::State {
    Listeners touch, keys;
    std::unordered_set<const Node*> nodes;  ///< That have or had listeners: most don't, and leave quickly.
    std::unordered_map<std::string, Listeners, TextHash, std::equal_to<>> custom;
    std::vector<Finger> fingers;
    uint64_t lastRegistration = 0;
    bool multipleTouch = true;

    // The lists that are walked: one for each dispatch inside a dispatch, kept for the next.
    std::deque<Listeners> walks;
    size_t depth = 0;

    // A custom name that is new gets its empty list here. Rehashing moves no elements, so
    // references to the other lists stay valid.
    Listeners& listFor(Listener& listener) {
        if (dynamic_cast<KeyListener*>(&listener)) return keys;
        const auto* custom = dynamic_cast<CustomListener*>(&listener);
        return custom ? this->custom[custom->getEventName()] : touch;
    }

    void add(Listener* listener, Node* node, int priority) {
        // To change its node or priority, a registered listener has to be removed and added again.
        if (!listener || listener->isRegistered()) return;
        listener->_registration = ++lastRegistration;
        listener->_node = node;
        listener->_priority = priority;
        if (node) nodes.insert(node);
        // Behind its equals, so that a list of fixed priorities never needs sorting.
        Listeners& list = listFor(*listener);
        const auto isEarlier = [](int own, const auto& other) { return own < other->_priority; };
        // With priorities 1, 1, 3 and a new 1, upper_bound stops at the 3, so the new one becomes
        // third.
        list.emplace(std::upper_bound(list.begin(), list.end(), priority, isEarlier), listener);
    }

    template <class Condition>
    static void removeFrom(Listeners& list, Condition fits) {
        Listeners gone;  // destroyed last: their closures may hold what removes listeners as it goes
        const auto rest = std::stable_partition(list.begin(), list.end(), [&](const auto& l) { return !fits(*l); });
        // The list is whole again before `gone` dies and runs foreign destructors. Walks and
        // claims that still hold these listeners see the 0 and skip them.
        gone.assign(std::make_move_iterator(rest), std::make_move_iterator(list.end()));
        list.erase(rest, list.end());
        for (const auto& listener : gone) listener->_registration = 0;
    }

    template <class Condition>
    void removeWhere(Condition fits) {
        removeFrom(touch, fits);
        removeFrom(keys, fits);
        for (auto& [name, list] : custom) removeFrom(list, fits);
    }

    /// Calls `visit` for each listener that can hear, in the order of the rules, until it answers false.
    template <class Visitor>
    void walk(const Listeners& all, Visitor visit) {
        if (all.empty()) return;
        // A nested dispatch takes the next list. Growing a deque at its end moves no elements, so
        // `order` stays valid meanwhile.
        if (walks.size() == depth) walks.emplace_back();
        Listeners& order = walks[depth++];
        order = all;
        sort(order);

        // Matters for a listener that a handler removes and adds again: if this is 7, it comes
        // back as 8 and waits for the next event, though the copy still holds it.
        const uint64_t newest = lastRegistration;
        for (const RefPtr<Listener>& listener : order) {
            // The number is asked before `_node`, a raw pointer that may dangle once the listener
            // is removed.
            if (listener->_registration == 0 || listener->_registration > newest || !listener->isEnabled()) continue;
            if (listener->_node && (!listener->_node->isRunning() || listener->_node->isPaused())) continue;
            if (!visit(*listener)) break;
        }
        // Cleared while `depth` still counts this list, since letting go of a listener may run
        // code that dispatches. The capacity stays for the next walk.
        order.clear();
        --depth;
    }

    static void sort(Listeners& list) {
        const auto isEarlier = [](const auto& a, const auto& b) { return a->_priority < b->_priority; };
        // Sorting asks for memory, which the event of every frame must not.
        if (std::ranges::none_of(list, [](const auto& l) { return l->_node; }) &&
            std::ranges::is_sorted(list, isEarlier))
            return;

        // Priorities -5 and 3 with one scene listener S: the partition gives S, -5, 3; `positive`
        // points at the 3, and the rotation gives -5, S, 3.
        const auto ofScene = std::stable_partition(list.begin(), list.end(), [](const auto& l) { return l->_node; });
        if (ofScene - list.begin() > 1) sortByPlace(list.begin(), ofScene);
        if (ofScene == list.end()) return;
        std::stable_sort(ofScene, list.end(), isEarlier);
        const auto positive = std::find_if(ofScene, list.end(), [](const auto& l) { return l->_priority > 0; });
        std::rotate(list.begin(), ofScene, positive);
    }

    static void sortByPlace(Listeners::iterator first, Listeners::iterator last) {
        std::vector<std::pair<ScenePlace, RefPtr<Listener>>> placed;
        placed.reserve(last - first);
        for (auto it = first; it != last; ++it) placed.emplace_back(ScenePlace((*it)->_node), *it);
        // Places are worked out once, not in each comparison. Listeners of the same node tie, and
        // stability leaves them in the order they were added.
        std::stable_sort(placed.begin(), placed.end(),
                         [](const auto& a, const auto& b) { return a.first.isInFrontOf(b.first); });
        for (auto& [place, listener] : placed) *first++ = std::move(listener);
    }

    Finger* find(int id) {
        for (Finger& finger : fingers) {
            if (finger.touch->getID() == id) return &finger;
        }
        return nullptr;
    }

    void finish(int id, TouchHandler handler) {
        const Finger* finger = find(id);
        if (!finger) return;
        // Copied and taken off the list before anyone is told: the erase spoils `finger`, and a
        // handler may land a new finger with the same id.
        const Finger held = *finger;
        fingers.erase(fingers.begin() + (finger - fingers.data()));
        tell(held, handler);
    }

    // Unlike in `walk`, a paused node still hears, so that a claimed finger can be followed to its
    // end. Handlers may change `fingers`, so the callers pass a copy.
    static void tell(const Finger& finger, TouchHandler which) {
        for (const auto& [listener, registration] : finger.claims) {
            // A listener that was added again since its claim has a new number, and the old claim
            // no longer counts.
            if (listener->_registration != registration || !listener->isEnabled()) continue;
            if (listener->_node && !listener->_node->isRunning()) continue;
            Event event(listener->_node);
            const auto handler = listener.get()->*which;  // a copy, since it may replace itself
            if (handler) handler(finger.touch.get(), &event);
        }
    }
};

EventDispatcher& EventDispatcher::get() {
    // Never deleted, so destructors of static objects can still call it.
    static EventDispatcher& dispatcher = *new EventDispatcher;
    return dispatcher;
}

EventDispatcher::EventDispatcher() : _state(std::make_unique<State>()) {}
// Defined here because the unique_ptr can only delete a State whose definition is known.
EventDispatcher::~EventDispatcher() = default;

// ---- Listeners

void EventDispatcher::addListener(Listener* listener, Node* node) {
    if (node) _state->add(listener, node, 0);
}

void EventDispatcher::addListener(Listener* listener, int fixedPriority) {
    if (fixedPriority == 0) {
        base::log::warning("events", "The priority 0 belongs to the scene; the listener is not added.");
        return;
    }
    _state->add(listener, nullptr, fixedPriority);
}

CustomListener* EventDispatcher::addCustomListener(std::string_view eventName, CustomListener::Handler handler,
                                                   int fixedPriority) {
    CustomListener* listener = CustomListener::create(eventName, std::move(handler));
    // With priority 0 this only logs, and the listener returned is not registered.
    addListener(listener, fixedPriority);
    return listener;
}

void EventDispatcher::removeListener(Listener* listener) {
    if (!listener || !listener->isRegistered()) return;
    // Keeps the listener alive until the list is done with it, as the list may have the last hold.
    const RefPtr<Listener> held = listener;
    State::removeFrom(_state->listFor(*listener), [=](const Listener& other) { return &other == listener; });
}

void EventDispatcher::removeListenersOf(const Node* node) {
    // Nodes stay in the set when their listeners are removed singly, so a hit may find nothing to
    // remove; a miss proves that there is nothing.
    if (_state->nodes.erase(node) == 0) return;
    _state->removeWhere([=](const Listener& listener) { return listener._node == node; });
}

void EventDispatcher::removeCustomListeners(std::string_view eventName) {
    const auto place = _state->custom.find(eventName);
    if (place != _state->custom.end()) State::removeFrom(place->second, [](const Listener&) { return true; });
}

void EventDispatcher::dispatchCustomEvent(std::string_view eventName, void* data) {
    const auto place = _state->custom.find(eventName);
    if (place == _state->custom.end()) return;
    _state->walk(place->second, [&](Listener& listener) {
        // Each listener gets an event of its own, and the answer is always true, so none can hide
        // it from the rest.
        CustomEvent event(eventName, data);
        if (const auto& handler = static_cast<CustomListener&>(listener)._handler) handler(&event);
        return true;
    });
}

// ---- Fingers

void EventDispatcher::touchBegan(int id, Vec2 location) {
    // A finger refused here is not recorded, so its moves and its end find nothing and are dropped
    // as well.
    if (_state->find(id) || (!_state->multipleTouch && !_state->fingers.empty())) return;
    // Recorded before anyone hears of it, so that a handler can already cancel it.
    _state->fingers.push_back({make<Touch>(id, location), {}});
    const RefPtr<Touch> touch = _state->fingers.back().touch;

    _state->walk(_state->touch, [&](Listener& heard) {
        auto& listener = static_cast<TouchListener&>(heard);
        // Read before the handler runs: if that removes the listener and adds it again, the claim
        // carries the old number and is void.
        const uint64_t registration = listener._registration;
        Event event(listener._node);
        const auto handler = listener.onTouchBegan;  // a copy, since it may replace itself
        if (!handler || !handler(touch.get(), &event)) return true;
        // Looked up anew, as the handler may have changed `fingers`. The touch is compared too,
        // since the id may by now belong to another finger.
        Finger* finger = _state->find(id);
        if (!finger || finger->touch != touch) return false;  // lifted or cancelled by the handler
        finger->claims.emplace_back(&listener, registration);
        return !listener.isSwallowTouches();
    });
}

void EventDispatcher::touchMoved(int id, Vec2 location) {
    const Finger* finger = _state->find(id);
    if (!finger) return;
    finger->touch->moveTo(location);
    State::tell(Finger(*finger), &TouchListener::onTouchMoved);
}

void EventDispatcher::touchEnded(int id, Vec2 location) {
    // Moved first, so that the handlers see where the finger was lifted.
    if (const Finger* finger = _state->find(id)) finger->touch->moveTo(location);
    _state->finish(id, &TouchListener::onTouchEnded);
}

void EventDispatcher::touchCancelled(int id) {
    _state->finish(id, &TouchListener::onTouchCancelled);
}

// Each finger is off the list before its handlers run, so the loop goes on with what is left,
// including any finger that a handler lands.
void EventDispatcher::cancelAllTouches() {
    while (!_state->fingers.empty()) touchCancelled(_state->fingers.back().touch->getID());
}

void EventDispatcher::setMultipleTouchEnabled(bool enabled) {
    _state->multipleTouch = enabled;
}

// ---- Keys

void EventDispatcher::keyReleased(KeyCode key) {
    // One event for the whole walk, since its stop flag must outlast the handler that sets it.
    KeyEvent event;
    _state->walk(_state->keys, [&](Listener& listener) {
        const auto handler = static_cast<KeyListener&>(listener).onKeyReleased;  // a copy, since it may replace itself
        if (handler) handler(key, &event);
        return !event.isStopped();
    });
}

void EventDispatcher::reset() {
    // The claimants are not told: `onTouchCancelled` runs only through `touchCancelled` and
    // `cancelAllTouches`.
    _state->fingers.clear();
    _state->removeWhere([](const Listener&) { return true; });
    _state->multipleTouch = true;
}

}  // namespace engine
