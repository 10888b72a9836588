#pragma once

#include <array>

#include "engine/values/Ref.h"
#include "hollix_sdk/HolliXClass/Classes_Ad/AdShowType.h"
#include "hollix_sdk/HolliXClass/tools/HXAssert.h"

namespace ad {

/// Knows the one object of its kind that each format has, for as long as that lives.
template <class T>
class PerFormat {
public:
    static bool isKnown(AdShowType format) {
        const bool isKnown = size_t(format) < Formats;
        HXASSERT(isKnown, "错误, 广告类型未定义");
        return isKnown;
    }

    T* get(AdShowType format) const { return isKnown(format) ? _objects[size_t(format)].get() : nullptr; }

    /// Takes a new object of a known format, and hands it back autoreleased.
    T* enter(AdShowType format, T* object) {
        if (object) object->autorelease();
        _objects[size_t(format)] = object;
        return object;
    }

private:
    static constexpr size_t Formats = 3;

    std::array<engine::WeakPtr<T>, Formats> _objects;
};

}  // namespace ad
