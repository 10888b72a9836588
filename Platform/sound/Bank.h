#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "sound/Events.h"
#include "sound/Recording.h"

namespace sound {

/// What a bank file holds: the text of its events, and the recordings that they play, by name.
struct Bank {
    Events events;
    std::map<std::string, Recording, std::less<>> recordings;

    const Event* find(uint32_t eventId) const;
};

/// The bytes of a bank file.
std::string packBank(std::string_view events, const std::vector<std::pair<std::string, std::string>>& recordings);

/// Nothing when the bytes are no whole bank. The recordings share them.
std::optional<Bank> unpackBank(std::string bytes);

}  // namespace sound
