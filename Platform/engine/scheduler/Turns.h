#pragma once

#include <algorithm>
#include <deque>
#include <unordered_map>
#include <vector>

namespace engine {

/// What every entry of `Turns` has.
template <class Entry>
struct Turn {
    const void* target = nullptr;
    Entry* nextOfTarget = nullptr;
    int priority = 0;
    bool paused = false;
    bool removed = false;
};

/// Entries that belong to a target each and take turns once a frame: lowest priority first, equal ones in the order in
/// which they came.
///
/// A turn may add, remove and pause anything. What is added during a frame waits for the next one; what is removed gets
/// no turn any more. Its place is used again later, so whoever removes an entry takes out what it holds.
template <class Entry>
class Turns {
public:
    Entry& add(const void* target, int priority, bool paused) {
        Entry& entry = freePlace();
        Chain& chain = _targets[target];
        entry.target = target;
        entry.priority = priority;
        entry.paused = paused || chain.paused;
        (chain.last ? chain.last->nextOfTarget : chain.first) = &entry;
        chain.last = &entry;
        _waiting.push_back(&entry);
        return entry;
    }

    void remove(Entry& entry) {
        if (entry.removed) return;
        const auto found = _targets.find(entry.target);
        Chain& chain = found->second;
        Entry* before = nullptr;
        for (Entry* each = chain.first; each != &entry; each = each->nextOfTarget) before = each;
        (before ? before->nextOfTarget : chain.first) = entry.nextOfTarget;
        if (chain.last == &entry) chain.last = before;
        if (!chain.first) _targets.erase(found);
        entry.removed = true;
        _anyRemoved = true;
    }

    /// The target's oldest entry, which leads to the others, or null.
    Entry* first(const void* target) const {
        const auto found = _targets.find(target);
        return found == _targets.end() ? nullptr : found->second.first;
    }

    /// Holds for the entries that the target has, and for new ones as long as it has any.
    void setPaused(const void* target, bool paused) {
        const auto found = _targets.find(target);
        if (found == _targets.end()) return;
        found->second.paused = paused;
        for (Entry* each = found->second.first; each; each = each->nextOfTarget) each->paused = paused;
    }

    /// From now on, what is added waits for the next frame. Again before `run`, it changes nothing.
    void beginFrame() {
        if (_running || _begun) return;
        sweep();
        for (Entry* entry : _waiting) {
            const auto later = [](int priority, const Entry* other) { return priority < other->priority; };
            _order.insert(std::upper_bound(_order.begin(), _order.end(), entry->priority, later), entry);
        }
        _waiting.clear();
        _begun = true;
    }

    template <class Function>
    void run(Function turn) {
        if (_running) return;
        beginFrame();
        _running = true;
        for (Entry* entry : _order) {
            if (!entry->removed && !entry->paused) turn(*entry);
        }
        _running = _begun = false;
    }

    /// Any entry that is there, or null.
    Entry* any() const { return _targets.empty() ? nullptr : _targets.begin()->second.first; }

private:
    struct Chain {
        Entry* first = nullptr;
        Entry* last = nullptr;
        bool paused = false;
    };

    Entry& freePlace() {
        if (_free.empty()) return _places.emplace_back();
        Entry& entry = *_free.back();
        _free.pop_back();
        return entry = Entry();
    }

    void sweep() {
        if (!_anyRemoved) return;
        _anyRemoved = false;
        for (auto* list : {&_order, &_waiting}) {
            std::erase_if(*list, [this](Entry* entry) {
                if (entry->removed) _free.push_back(entry);
                return entry->removed;
            });
        }
    }

    std::deque<Entry> _places;
    std::vector<Entry*> _free, _order, _waiting;
    std::unordered_map<const void*, Chain> _targets;
    bool _running = false, _begun = false, _anyRemoved = false;
};

}  // namespace engine
