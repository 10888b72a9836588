#pragma once

#include <string>
#include <string_view>

#include "engine/values/Value.h"

/// Values as XML property lists.
namespace engine {

/// Null, with a log line that names the file, when it can't be read. Quietly null when it is missing.
Value readPropertyList(std::string_view fileName);

/// Null when the text is none. `name` is what the log line says.
Value parsePropertyList(std::string_view text, std::string_view name);

std::string toPropertyList(const Value& value);
bool writePropertyList(const Value& value, std::string_view path);

}  // namespace engine
