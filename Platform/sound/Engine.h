#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include <glm/vec3.hpp>

#include "sound/Fade.h"

namespace sound {

/// What sounds belong to: it has a volume, a place, parameters and switches.
using Object = uint64_t;
constexpr Object AllListeners = ~Object(0);

struct Place {
    glm::vec3 front{0, 1, 0}, top{0, 0, 1}, position{0, 0, 0};
};

/// Tells that a posted event is over.
struct End {
    static constexpr unsigned EndOfEvent = 1;

    unsigned type;
    uint32_t playingId;
    uint32_t eventId;
    Object object;
};

/// Plays events out of banks.
///
/// Names that it doesn't know are ignored. Every accepted post ends with exactly one callback, whether it played out or
/// was cut: never inside the post, and possibly on another thread than the caller's.
class Engine {
public:
    enum class Action { Stop, Pause, Resume };
    using Ended = std::function<void(const End&)>;
    using Unloaded = std::function<void(uint32_t bankId, bool done)>;

    /// The engine that can be heard.
    static std::unique_ptr<Engine> create();
    virtual ~Engine() = default;

    /// Without a sound device it starts as well, and is silent. Both are harmless when repeated.
    virtual bool start() = 0;
    virtual void end() = 0;
    virtual bool isRunning() const = 0;

    /// Once a frame.
    virtual void render() = 0;
    virtual void suspend() = 0;
    virtual void wake() = 0;

    /// Recordings that name a language in `state=Language:…` follow it.
    virtual bool setLanguage(std::string_view language) = 0;

    /// Keeps the bytes. 0 when they are no bank.
    virtual uint32_t loadBank(std::string bytes) = 0;
    /// What still plays from it plays on.
    virtual bool unloadBank(uint32_t bankId) = 0;
    virtual void unloadBank(uint32_t bankId, Unloaded unloaded) = 0;

    virtual void registerObject(Object object, std::string_view name = {}) = 0;
    /// Cuts what plays on it.
    virtual void unregisterObject(Object object) = 0;
    /// Who hears all objects that have no listeners of their own.
    virtual void setDefaultListener(Object listener) = 0;
    virtual void addListener(Object object, Object listener) = 0;
    virtual void removeListener(Object object, Object listener) = 0;
    virtual void setPlace(Object object, const Place& place) = 0;
    /// 1 is as recorded; more is louder.
    virtual void setVolume(Object object, Object listener, float volume) = 0;

    /// Answers the playing ID, which is above 14 and never used twice, or 0 when refused: no loaded bank holds the
    /// event, or the object isn't registered. `ended` is told when `flags` has `End::EndOfEvent`.
    virtual uint32_t post(uint32_t eventId, Object object, unsigned flags, Ended ended) = 0;

    virtual void stop(uint32_t playingId, int milliseconds, Curve curve) = 0;
    /// Everything on this object, and the tune if it was chosen there.
    virtual void stopAll(Object object) = 0;
    virtual void act(uint32_t eventId, Action action, Object object, int milliseconds, Curve curve) = 0;

    virtual void setParameter(std::string_view name, float value, Object object) = 0;
    virtual void setParameterOfPlaying(std::string_view name, float value, uint32_t playingId) = 0;
    virtual void setSwitch(std::string_view group, std::string_view value, Object object) = 0;
    virtual void setState(std::string_view group, std::string_view value) = 0;
};

}  // namespace sound
