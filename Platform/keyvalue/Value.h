#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace keyvalue {

/// What one key holds. Bools are kept as 0 and 1; a text may hold any bytes.
using Value = std::variant<int64_t, double, std::string, std::vector<std::string>>;

/// Reads a value as another type. Numbers read as every kind of number, out of range as the nearest one. Otherwise
/// false, and `result` stays.
bool read(const Value& value, bool& result);
bool read(const Value& value, int32_t& result);
bool read(const Value& value, int64_t& result);
bool read(const Value& value, float& result);
bool read(const Value& value, double& result);
bool read(const Value& value, std::string& result);
bool read(const Value& value, std::vector<std::string>& result);
/// As it is.
bool read(const Value& value, Value& result);

/// The bytes that stand for a value in a file, without its kind, which is the variant's index.
std::string toBytes(const Value& value);

/// False when the bytes are no value of that kind.
bool fromBytes(size_t kind, std::string_view bytes, Value& result);

}  // namespace keyvalue
