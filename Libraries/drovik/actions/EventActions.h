#pragma once

#include <string>
#include <utility>

#include "drovik/actions/InstantWith.h"
#include "engine/values/Value.h"

/// What the events of a timeline do.
namespace drovik {

struct SoundFile {
    std::string file;
    float pitch = 0, pan = 0, gain = 0;  ///< Carried along; the sound's event decides.
};

/// Plays the sound named by a file without its extension, while scenes may sound.
class VORNSoundEffect : public InstantWith<VORNSoundEffect, SoundFile> {
public:
    static VORNSoundEffect* actionWithSoundFile(std::string file, float pitch, float pan, float gain) {
        return create({std::move(file), pitch, pan, gain});
    }
    bool initWithSoundFile(std::string file, float pitch, float pan, float gain) {
        return initWith({std::move(file), pitch, pan, gain});
    }
    void update(float t) override;
};

struct WiseEvent {
    std::string bank, event;
    bool isForce = false;
    engine::Value::List parameters;  ///< Each a list of name and value.
    int volume = 0;
};

/// Plays an event of a sound bank at its own volume, while scenes may sound.
class VORNWiseEffect : public InstantWith<VORNWiseEffect, WiseEvent> {
public:
    static VORNWiseEffect* actionWithConfig(std::string bank, std::string event, bool isForce,
                                            engine::Value::List parameters, int volume) {
        return create({std::move(bank), std::move(event), isForce, std::move(parameters), volume});
    }
    bool initWithConfig(std::string bank, std::string event, bool isForce, engine::Value::List parameters, int volume) {
        return initWith({std::move(bank), std::move(event), isForce, std::move(parameters), volume});
    }
    void update(float t) override;
};

/// Shakes the phone; the host knows what the numbers mean.
class VORNShakeEffect : public InstantWith<VORNShakeEffect, std::pair<int, int>> {
public:
    static VORNShakeEffect* create(int first, int second) { return InstantWith::create({first, second}); }
    bool initWithConfig(int first, int second) { return initWith({first, second}); }
    void update(float t) override;
};

/// Shakes the phone in a pattern.
class VORNShake2Effect : public InstantWith<VORNShake2Effect, std::string> {
public:
    bool initWithConfig(std::string pattern) { return initWith(std::move(pattern)); }
    void update(float t) override;
};

}  // namespace drovik
