#pragma once

#include <string>

#include "json/Members.h"

namespace Vellora {

/// Reads the puzzle's JSON files.
class JsonHelpers : public json::Members {
public:
    /// 1 for "L" and "XL", 2 for "XXL", else 0.
    static int parseDifficulty(const std::string& text) {
        if (text == "L" || text == "XL") return 1;
        return text == "XXL" ? 2 : 0;
    }
};

}  // namespace Vellora
