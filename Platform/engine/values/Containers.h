#pragma once

#include <algorithm>
#include <unordered_map>
#include <vector>

#include "engine/values/Ref.h"

/// Lists and maps that hold counted objects. They are the standard ones: a copy retains every element.
namespace engine {

template <class T>
using Vector = std::vector<RefPtr<T>>;

/// Keys are not retained.
template <class Key, class T>
using Map = std::unordered_map<Key, RefPtr<T>>;

/// −1 when it isn't there.
template <class T>
int indexOf(const Vector<T>& list, const T* object) {
    const auto found = std::find(list.begin(), list.end(), object);
    return found == list.end() ? -1 : int(found - list.begin());
}

/// Null when there is none.
template <class Key, class T>
T* find(const Map<Key, T>& map, const Key& key) {
    const auto found = map.find(key);
    return found == map.end() ? nullptr : found->second.get();
}

}  // namespace engine
