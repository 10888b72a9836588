#pragma once

#include <string>

#include "json/Value.h"

namespace ad {

/// For a mistake in the configuration that is worth no dialog: one line in the log, however often it is met.
void logMistake(const std::string& message);

/// A member that must be there. Without it the phone shows the complaint, and the answer is null.
const json::Value& require(const json::Value& object, const char* key, const char* complaint);

}  // namespace ad
