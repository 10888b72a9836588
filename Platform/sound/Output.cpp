/*
 * Keeps one shared output that either lets an SDL device pull sound from the mixer or moves the
 * mixer on by the program's clock. With a device, SDL's callback renders; without one, `update`
 * turns the time gone by into frames. `suspend` and `wake` bracket a silence whose time is
 * dropped.
 */
#include "sound/Output.h"

#include <algorithm>
#include <string_view>

#include <SDL.h>

#include "base/Clock.h"
#include "base/Log.h"

namespace sound {

namespace {

/// A device that takes no sound isn't waited for any longer.
constexpr int MostFadeMilliseconds = 50;

bool isWatched() {
    const char* driver = SDL_GetCurrentVideoDriver();
    const std::string_view name = driver ? driver : "";
    return !base::clock::isStepped() && name != "offscreen" && name != "dummy";
}

/// 0 when there is none.
uint32_t openDevice(Mixer& mixer) {
    if (!isWatched()) return 0;
    SDL_AudioSpec wanted{};
    wanted.freq = Rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.userdata = &mixer;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
        // Bytes become stereo frames: 4096 / 8 = 512.
        static_cast<Mixer*>(mixer)->render(reinterpret_cast<float*>(bytes), size_t(size) / (2 * sizeof(float)));
    };
    SDL_AudioDeviceID device = 0;
#ifdef __ANDROID__
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "openslES");  // it follows when headphones come or go
#endif
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
        // With no changes allowed, SDL converts where the hardware differs, and the callback gets
        // the format asked for.
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
        // Undone here, because the destructor quits the subsystem only for a device that opened.
        if (!device) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    if (!device) base::log::warning("sound", "No sound device, so all stays silent: %s", SDL_GetError());
    return device;
}

}  // namespace

std::shared_ptr<Output> Output::open() {
    static std::mutex lock;
    // Holds no share itself, so the output can close.
    static std::weak_ptr<Output> current;
    std::lock_guard guard(lock);
    auto output = current.lock();
    if (!output) {
        output.reset(new Output);
        current = output;
    }
    return output;
}

Output::Output() : _device(openDevice(_mixer)), _time(base::clock::monotonicSeconds()) {
    if (_device) SDL_PauseAudioDevice(_device, 0);
}

Output::~Output() {
    if (!_device) return;
    SDL_CloseAudioDevice(_device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Output::update() {
    const double now = base::clock::monotonicSeconds();
    if (_device || _suspended) {
        _time = now;
        return;
    }
    auto frames = size_t(std::max(0.0, (now - _time) * Rate));
    // Only whole frames count as done: 480.48 gives 480, and the 0.48 stays for the next call.
    _time += double(frames) / Rate;
    render(frames);
}

void Output::render(size_t frames) {
    if (!_listener) return _mixer.render(nullptr, frames);

    std::vector<float> stereo(2 * frames);
    _mixer.render(stereo.data(), frames);
    _listener(stereo.data(), frames);
}

void Output::suspend() {
    if (_suspended) return;
    // Before the flag is set, since `update` then drops the time up to now.
    update();
    _suspended = true;
    _mixer.setAudible(false);
    // Without a device nothing waits: each step renders 48 frames, one millisecond.
    for (int i = 0; i < MostFadeMilliseconds && _mixer.isFading(); ++i) _device ? SDL_Delay(1) : render(Rate / 1000);
    if (_device) SDL_PauseAudioDevice(_device, 1);
}

void Output::wake() {
    _time = base::clock::monotonicSeconds();
    _suspended = false;
    _mixer.setAudible(true);
    if (!_device) _device = openDevice(_mixer);
    if (_device) SDL_PauseAudioDevice(_device, 0);
}

}  // namespace sound
