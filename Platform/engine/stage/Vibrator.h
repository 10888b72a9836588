#pragma once

#include <string>

namespace engine {

/// Makes the phone shake, through the host. Off at first; while off, nothing reaches the host.
class Vibrator {
public:
    static Vibrator& get();

    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled) { _enabled = enabled; }

    void vibrate(int first, int second);
    /// One of the phone's own patterns, such as "click".
    void vibrate(const std::string& patternName);
    void playVibrationSequence(const std::string& sequence);

private:
    bool _enabled = false;
};

}  // namespace engine
