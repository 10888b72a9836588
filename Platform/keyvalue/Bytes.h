#pragma once

#include <cstdint>
#include <cstring>
#include <string>
#include <string_view>

/// Numbers and texts as bytes of a file, in the order of the machine: files never leave phones of one kind.
namespace keyvalue {

template <class Number>
void putNumber(std::string& bytes, Number number) {
    bytes.append(reinterpret_cast<const char*>(&number), sizeof number);
}

inline void putText(std::string& bytes, std::string_view text) {
    putNumber(bytes, uint32_t(text.size()));
    bytes += text;
}

/// Takes from the front. False, with nothing taken, when too few bytes are left.
template <class Number>
bool takeNumber(std::string_view& bytes, Number& number) {
    if (bytes.size() < sizeof number) return false;
    memcpy(&number, bytes.data(), sizeof number);
    bytes.remove_prefix(sizeof number);
    return true;
}

inline bool takeText(std::string_view& bytes, std::string_view& text) {
    std::string_view rest = bytes;
    uint32_t size = 0;
    if (!takeNumber(rest, size) || rest.size() < size) return false;
    text = rest.substr(0, size);
    bytes = rest.substr(size);
    return true;
}

}  // namespace keyvalue
