#pragma once

#include <cstddef>
#include <utility>

namespace base {

/// A counted object. It is born with the count 1 and destroyed when the count reaches 0.
///
/// Counts are not atomic: only the main thread touches counted objects. The class may be a first, a second or a
/// virtual base.
class Ref {
public:
    Ref() noexcept;
    virtual ~Ref();
    Ref(const Ref&) = delete;
    Ref& operator=(const Ref&) = delete;

    void retain() noexcept { ++_count; }
    void release();

    /// Releases once when the pool drains, at the end of the frame.
    void autorelease();

    unsigned getReferenceCount() const noexcept { return _count; }

    /// How many counted objects exist now. Tests compare it to find what was left behind.
    static size_t livingObjects() noexcept;

private:
    friend class WeakLink;
    struct Presence;

    unsigned _count = 1;
    Presence* _presence = nullptr;
};

/// Releases what `autorelease` gathered. Objects gathered meanwhile go too, so afterwards the pool is empty.
void drainAutoreleasePool();

/// Owns one count of an object, or nothing.
template <class T>
class RefPtr {
public:
    RefPtr() noexcept = default;
    RefPtr(std::nullptr_t) noexcept {}
    RefPtr(T* object) noexcept : _object(object) { retain(); }
    RefPtr(const RefPtr& other) noexcept : RefPtr(other._object) {}
    RefPtr(RefPtr&& other) noexcept : _object(std::exchange(other._object, nullptr)) {}
    template <class U>
    RefPtr(const RefPtr<U>& other) noexcept : RefPtr(other.get()) {}
    ~RefPtr() { reset(); }

    RefPtr& operator=(RefPtr other) noexcept {
        std::swap(_object, other._object);
        return *this;
    }

    /// Takes over the count that the caller holds, for instance that of a `new` expression.
    static RefPtr adopt(T* object) noexcept {
        RefPtr owner;
        owner._object = object;
        return owner;
    }

    void reset() {
        if (T* object = std::exchange(_object, nullptr)) object->release();
    }

    T* get() const noexcept { return _object; }
    T* operator->() const noexcept { return _object; }
    T& operator*() const noexcept { return *_object; }
    explicit operator bool() const noexcept { return _object != nullptr; }

    friend bool operator==(const RefPtr& a, const RefPtr& b) noexcept { return a._object == b._object; }
    friend bool operator==(const RefPtr& a, const T* b) noexcept { return a._object == b; }

private:
    void retain() noexcept {
        if (_object) _object->retain();
    }

    T* _object = nullptr;
};

/// Makes an object that nobody but the answer owns.
template <class T, class... Args>
RefPtr<T> make(Args&&... args) {
    return RefPtr<T>::adopt(new T(std::forward<Args>(args)...));
}

/// Knows whether a counted object still lives. `WeakPtr` is what others use.
class WeakLink {
public:
    WeakLink() noexcept = default;
    explicit WeakLink(Ref* object);
    WeakLink(const WeakLink& other) noexcept;
    WeakLink(WeakLink&& other) noexcept : _presence(std::exchange(other._presence, nullptr)) {}
    ~WeakLink();
    WeakLink& operator=(WeakLink other) noexcept {
        std::swap(_presence, other._presence);
        return *this;
    }

    bool isAlive() const noexcept;

private:
    Ref::Presence* _presence = nullptr;
};

/// Points at a counted object without owning it, and is empty once the object is gone.
template <class T>
class WeakPtr {
public:
    WeakPtr() noexcept = default;
    WeakPtr(std::nullptr_t) noexcept {}
    WeakPtr(T* object) : _object(object), _link(object) {}
    WeakPtr(const RefPtr<T>& object) : WeakPtr(object.get()) {}

    T* get() const noexcept { return _link.isAlive() ? _object : nullptr; }
    T* operator->() const noexcept { return get(); }
    explicit operator bool() const noexcept { return get() != nullptr; }

    friend bool operator==(const WeakPtr& a, const T* b) noexcept { return a.get() == b; }

private:
    T* _object = nullptr;
    WeakLink _link;
};

}  // namespace base
