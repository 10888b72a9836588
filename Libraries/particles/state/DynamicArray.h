#pragma once

#include <algorithm>
#include <cstddef>
#include <span>
#include <vector>

namespace PXS {

/// An array that keeps its memory when it shrinks, and what its elements hold too: growing again finds them as they
/// were. It can also lie in somebody else's memory, until it outgrows that.
template <class T>
class dynamic_array {
public:
    dynamic_array() = default;
    dynamic_array(const dynamic_array& other) { *this = other; }
    dynamic_array& operator=(const dynamic_array& other) {
        resize(other.size());
        if (this != &other) std::ranges::copy(other, begin());
        return *this;
    }

    void resize(size_t size) {
        if (size > _room.size()) grow(size);
        _size = size;
    }
    void assign(size_t size, const T& value) {
        resize(size);
        std::ranges::fill(*this, value);
    }
    void assign_external(T* memory, size_t size) {
        _owned = std::vector<T>();
        _room = {memory, _size = size};
    }
    /// One more element, at the end.
    T& append() {
        resize(_size + 1);
        return _room[_size - 1];
    }
    void clear() { _size = 0; }

    size_t size() const { return _size; }
    bool empty() const { return _size == 0; }
    bool notOwned() const { return _room.data() != _owned.data(); }

    T& operator[](size_t index) { return _room.data()[index]; }
    const T& operator[](size_t index) const { return _room.data()[index]; }
    T* begin() { return _room.data(); }
    T* end() { return begin() + _size; }
    const T* begin() const { return _room.data(); }
    const T* end() const { return begin() + _size; }

private:
    void grow(size_t size) {
        std::vector<T> larger(std::max<size_t>(size + size / 2, 4));
        std::ranges::move(*this, larger.begin());
        _room = _owned = std::move(larger);
    }

    std::vector<T> _owned;
    std::span<T> _room;
    size_t _size = 0;
};

}  // namespace PXS
