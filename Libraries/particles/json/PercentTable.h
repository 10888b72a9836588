#pragma once

#include <array>

namespace json {
class Value;
}

namespace vornutils {

/// A value for each whole percent from 0 to 100. All are 0 at first.
class PercentTable {
public:
    static constexpr int Size = 101;

    /// Of a list of numbers. A short one holds its last value, and none is 0 all along.
    static PercentTable offsets(const json::Value& list);
    /// Of a list that says how many percent of a change are reached; the table has shares from 0 to 1. None is linear.
    static PercentTable law(const json::Value& list);
    static PercentTable linearLaw();

    float operator[](int percent) const { return _values[size_t(percent)]; }

private:
    std::array<float, Size> _values{};
};

}  // namespace vornutils
