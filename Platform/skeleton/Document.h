#pragma once

#include <string>
#include <string_view>

#include "json/Value.h"

/// The document that a skeleton file holds: JSON, as people write it, or the same in binary, which is smaller and read
/// faster.
namespace skeleton {

std::string toBinary(const json::Value& document);

/// Reads either form. Null when the bytes are neither; then `error` tells why.
json::Value readDocument(std::string_view bytes, std::string& error);

}  // namespace skeleton
