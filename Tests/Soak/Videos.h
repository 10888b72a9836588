#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Clock.h"

/// The puzzle's videos, on networks that lose a close, repeat it, or speak of ads that aren't on the screen. Each one
/// that was watched to its end has to pay, once; and 3 s after a return to the game none is refused any more.
class Videos {
public:
    static const char* const Networks;

    /// In every frame.
    void watch();
    /// Whether the player has something else to do than to press a button: to look on, or to leave a game whose button
    /// is dead and come back.
    bool keepPlayer();

private:
    using Answer = std::function<void(bool rewarded)>;
    void request(const std::string& place, const Answer& done);
    bool hasBeenBack() const;

    int _requests = 0, _open = 0;
    bool _canCollect = false, _hasCollected = false, _wasRefused = false;
    std::optional<base::clock::Moment> _returned;  ///< Since the last request.
};
