#pragma once

#include <string>
#include <string_view>

#include "base/Packing.h"

namespace mtp {

/// Bytes as base 64, and back. What is no base 64 has no bytes.
inline std::string ProtobufString2Base64String(std::string_view bytes) {
    return base::toBase64(bytes);
}
inline std::string Base64String2ProtobufString(const std::string& text) {
    return base::fromBase64(text).value_or("");
}

}  // namespace mtp
