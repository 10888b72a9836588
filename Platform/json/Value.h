#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <memory>
#include <ranges>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace json {

class Value;
using List = std::vector<Value>;
using Object = std::map<std::string, Value, std::less<>>;

/// What stands between items and after names: "," and ":", or ", " and ": ".
enum class Spacing { Compact, Blanks };

/// One JSON value. It never changes, so a copy costs next to nothing: build an `Object` or a `List` and make a value
/// of it. Reading never fails: what is missing or of another kind answers the given default.
class Value {
public:
    Value() noexcept = default;  ///< null
    Value(std::nullptr_t) noexcept {}
    Value(std::same_as<bool> auto value) noexcept : _data(value) {}
    template <std::integral Whole>
    requires(!std::same_as<Whole, bool>) Value(Whole value)
    noexcept : _data(int64_t(value)) {}
    Value(std::floating_point auto value) noexcept : _data(double(value)) {}
    Value(std::string value) noexcept : _data(std::move(value)) {}
    Value(std::string_view value) : _data(std::string(value)) {}
    Value(const char* value) : _data(std::string(value)) {}
    Value(List items) : _data(std::make_shared<const List>(std::move(items))) {}
    Value(Object members) : _data(std::make_shared<const Object>(std::move(members))) {}

    /// A list of whatever a vector, set or the like holds.
    template <std::ranges::input_range Range>
    requires std::constructible_from<Value, std::ranges::range_reference_t<const Range>>
    explicit Value(const Range& items) : Value(List(items.begin(), items.end())) {}

    Value(const Value&) = default;
    Value(Value&&) noexcept = default;
    /// Also takes a part of itself.
    Value& operator=(Value other) noexcept {
        _data.swap(other._data);
        return *this;
    }

    bool isNull() const { return holds<std::monostate>(); }
    bool isBool() const { return holds<bool>(); }
    bool isNumber() const { return holds<int64_t>() || holds<double>(); }
    bool isText() const { return holds<std::string>(); }
    bool isList() const { return holds<std::shared_ptr<const List>>(); }
    bool isObject() const { return holds<std::shared_ptr<const Object>>(); }

    bool asBool(bool missing = false) const;
    /// Fractions are cut; out of range, the nearest value.
    int asInt(int missing = 0) const;
    int64_t asInt64(int64_t missing = 0) const;
    double asNumber(double missing = 0) const;
    /// The empty text, list or object when the value is of another kind. They live as long as this value.
    const std::string& asText() const;
    const List& asList() const;
    const Object& asObject() const;

    /// Null when there is no such member or item.
    const Value& operator[](std::string_view member) const;
    const Value& operator[](size_t item) const;
    bool has(std::string_view member) const;

    /// On one line, members in ascending byte order. What can't stand in JSON is mended, so that the text can always be
    /// read again: broken UTF-8 becomes U+FFFD, an infinite number null.
    std::string toText(Spacing spacing = Spacing::Compact) const;
    /// Appends the text without the mending.
    void write(std::string& out, Spacing spacing = Spacing::Compact) const;

    /// Whole numbers equal the same ones with a fraction of 0.
    friend bool operator==(const Value& a, const Value& b);

private:
    template <class T>
    bool holds() const {
        return std::holds_alternative<T>(_data);
    }

    std::variant<std::monostate, bool, int64_t, double, std::string, std::shared_ptr<const List>,
                 std::shared_ptr<const Object>>
        _data;
};

enum class Comments { Refused, Skipped };

/// Null when the text is no JSON; then `error`, which is emptied otherwise, tells why and where.
Value parse(std::string_view text, std::string* error = nullptr, Comments comments = Comments::Refused);

}  // namespace json
