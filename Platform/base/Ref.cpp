#include "base/Ref.h"

#include <vector>

namespace base {

/// Outlives the object as long as somebody asks for it.
struct Ref::Presence {
    bool alive = true;
    unsigned watchers = 0;
};

namespace {

size_t living = 0;

/// Never destroyed, so that static objects may still release what they hold.
std::vector<Ref*>& pool() {
    static auto* objects = new std::vector<Ref*>;
    return *objects;
}

}  // namespace

Ref::Ref() noexcept {
    ++living;
}

Ref::~Ref() {
    --living;
    if (!_presence) return;
    if (_presence->watchers == 0) delete _presence;
    else _presence->alive = false;
}

void Ref::release() {
    if (--_count == 0) delete this;
}

void Ref::autorelease() {
    pool().push_back(this);
}

size_t Ref::livingObjects() noexcept {
    return living;
}

void drainAutoreleasePool() {
    auto& objects = pool();
    for (size_t i = 0; i < objects.size(); ++i) objects[i]->release();
    objects.clear();
}

WeakLink::WeakLink(Ref* object) {
    if (!object) return;
    if (!object->_presence) object->_presence = new Ref::Presence;
    _presence = object->_presence;
    ++_presence->watchers;
}

WeakLink::WeakLink(const WeakLink& other) noexcept : _presence(other._presence) {
    if (_presence) ++_presence->watchers;
}

WeakLink::~WeakLink() {
    if (_presence && --_presence->watchers == 0 && !_presence->alive) delete _presence;
}

bool WeakLink::isAlive() const noexcept {
    return _presence && _presence->alive;
}

}  // namespace base
