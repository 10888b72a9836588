#pragma once

#include <array>
#include <string>

#include "particles/curves/AnimationCurve.h"

namespace PXS {

/// What the four archives share. A type names its fields once, in its `Transfer`; the archive decides whether values
/// flow in or out, and whether names count. None reports an error: what is missing reads as 0.
///
///     JsonWrite writer;
///     system.Transfer(writer);
///     JsonRead reader(writer.TakeText());
///     copy.Transfer(reader);
template <class Self, bool Reading, bool Named>
class Archive {
public:
    static constexpr bool IsReading = Reading, HasNames = Named;

    template <class T>
    void Transfer(T& value, std::string_view name, int /*flags*/ = 0) {
        auto& self = static_cast<Self&>(*this);
        if constexpr (Named) currentName = name;
        if constexpr (std::is_arithmetic_v<T>)
            self.TransferBasicData(value);
        else if constexpr (std::is_same_v<T, std::vector<Keyframe>>)
            self.TransferSTLStyleArray(value);
        else
            self.TransferDeepData(value);
    }

    /// As "key0", "key1" and so on.
    template <class T, size_t Count>
    void TransferNumbered(std::array<T, Count>& values, const std::string& stem) {
        for (size_t i = 0; i < Count; ++i) Transfer(values[i], stem + std::to_string(i));
    }

protected:
    template <class T>
    void transferFields(T& object) {
        object.Transfer(static_cast<Self&>(*this));
    }
    void transferFields(Vec2& pair) {
        Transfer(pair.x, "x");
        Transfer(pair.y, "y");
    }
    void transferFields(Color4B& color) {
        Transfer(color.r, "r");
        Transfer(color.g, "g");
        Transfer(color.b, "b");
        Transfer(color.a, "a");
    }

    std::string currentName;
};

}  // namespace PXS
