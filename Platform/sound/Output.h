#pragma once

#include <functional>
#include <memory>

#include "sound/Mixer.h"

namespace sound {

/// The program's one way out for sound: a mixer and the device that plays it.
///
/// Without a device, with the program's clock stepped, or with the picture off-screen, sounds take their time on the
/// program's clock and are not heard.
class Output {
public:
    /// The one that is open, or a new one. It closes when the last owner lets go.
    static std::shared_ptr<Output> open();
    ~Output();

    Mixer& mixer() { return _mixer; }

    /// Once a frame. Several owners may call it.
    void update();

    /// Fades out within milliseconds. In the silence no time passes.
    void suspend();
    /// Where there was no device, it looks for one again.
    void wake();

    /// Shows `listener` what would be heard, while there is no device.
    using Listener = std::function<void(const float* stereo, size_t frames)>;
    void listen(Listener listener) { _listener = std::move(listener); }

private:
    Output();
    /// Without a device.
    void render(size_t frames);

    Mixer _mixer;
    uint32_t _device = 0;
    double _time = 0;  ///< Up to which the mixer has come, when there is no device.
    bool _suspended = false;
    Listener _listener;
};

}  // namespace sound
