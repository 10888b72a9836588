#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

/// One value of any kind: what timelines, property lists and stored settings hold.
///
/// Reading never fails: another kind is converted as far as it goes, and what can't be is 0, "" or empty.
class Value {
public:
    using List = std::vector<Value>;
    using Map = std::map<std::string, Value, std::less<>>;
    enum class Type { Null, Byte, Int, Float, Double, Bool, Text, List, Map };

    static const Value Null;

    Value() = default;
    Value(uint8_t value) : _value(value) {}
    Value(int value) : _value(value) {}
    Value(float value) : _value(value) {}
    Value(double value) : _value(value) {}
    Value(bool value) : _value(value) {}
    Value(const char* text) : _value(std::string(text ? text : "")) {}
    Value(std::string_view text) : _value(std::string(text)) {}
    Value(std::string text) : _value(std::move(text)) {}
    Value(List list) : _value(std::move(list)) {}
    Value(Map map) : _value(std::move(map)) {}
    template <class T>
    Value(T*) = delete;

    Value(const Value&) = default;
    Value(Value&&) noexcept = default;
    /// Also takes a part of itself.
    Value& operator=(Value other) noexcept {
        _value.swap(other._value);
        return *this;
    }

    Type getType() const { return Type(_value.index()); }
    bool isNull() const { return getType() == Type::Null; }
    bool isNumber() const { return getType() >= Type::Byte && getType() <= Type::Bool; }

    uint8_t asByte() const;  ///< An int keeps its low 8 bits.
    int asInt() const;       ///< Fractions are cut.
    float asFloat() const;   ///< A text counts only up to the seventh digit after its point.
    double asDouble() const;
    bool asBool() const;  ///< False for 0, "", "0" and "false".

    /// Numbers as short as they read back, bools as "true" and "false".
    std::string asString() const;

    const List& asList() const;
    const Map& asMap() const;

    /// Makes this a list or map if it is none.
    List& list();
    Map& map();

    /// The entry, made null when it is missing.
    Value& operator[](std::string_view key);
    /// A missing entry reads as null.
    const Value& operator[](std::string_view key) const;
    const Value& operator[](size_t index) const;

    bool operator==(const Value& other) const = default;

private:
    std::variant<std::monostate, uint8_t, int, float, double, bool, std::string, List, Map> _value;
};

}  // namespace engine
