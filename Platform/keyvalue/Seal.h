#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

namespace keyvalue {

/// Makes bytes unreadable and unchangeable for whoever lacks the key (AES-256-GCM).
class Seal {
public:
    explicit Seal(std::string_view key);

    /// `context` is not hidden, but the bytes open only with the same one. Empty on failure.
    std::string close(std::string_view bytes, std::string_view context) const;

    /// Nothing when the key or the context is another, or the bytes were changed.
    std::optional<std::string> open(std::string_view sealed, std::string_view context) const;

private:
    std::array<unsigned char, 32> _key;
};

}  // namespace keyvalue
