#pragma once

#include <new>

#include "base/Ref.h"

namespace engine {

using base::make;
using base::Ref;
using base::RefPtr;
using base::WeakPtr;

/// Makes an autoreleased object and initialises it. Null when the initialiser answers false.
/// `static Panel* create(int n) { return engine::create<Panel>(&Panel::initWithNumber, n); }`
template <class T, class Init, class... Args>
T* create(Init initialise, Args&&... args) {
    T* object = new (std::nothrow) T;
    if (!object) return nullptr;
    if ((object->*initialise)(std::forward<Args>(args)...)) {
        object->autorelease();
        return object;
    }
    object->release();
    return nullptr;
}

template <class T>
T* create() {
    return create<T>(&T::init);
}

}  // namespace engine
