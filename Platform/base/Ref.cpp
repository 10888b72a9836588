#include "base/Ref.h"

#include <vector>

namespace base {

/// Outlives the object as long as somebody asks for it.
struct Ref::Presence {
    bool alive = true;
    unsigned holders = 1;  ///< The object and the links to it.

    void drop() {
        if (--holders == 0) delete this;
    }
};

namespace {

size_t living = 0;

/// The count of an object that is being destroyed: its own functions may hold it for a moment, and so don't destroy it
/// once more.
constexpr unsigned Dying = 1u << 31;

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
    _presence->alive = false;
    _presence->drop();
}

void Ref::release() {
    if (--_count > 0) return;
    if (_presence) _presence->alive = false;  // nobody gets hold of it again while it is being destroyed
    _count = Dying;
    delete this;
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
    ++_presence->holders;
}

WeakLink::WeakLink(const WeakLink& other) noexcept : _presence(other._presence) {
    if (_presence) ++_presence->holders;
}

WeakLink::~WeakLink() {
    if (_presence) _presence->drop();
}

bool WeakLink::isAlive() const noexcept {
    return _presence && _presence->alive;
}

}  // namespace base
