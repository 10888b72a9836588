/*
 * Declares the engine that plays posted events through the shared output and its mixer, and holds
 * what it must remember between calls. A post becomes a `Playing` with one `Sound` for each voice
 * it started; banks, objects and states decide what it plays and how loud. `_output` marks whether
 * the engine runs: it is set from `start` to `end`, and `_playing` has entries only in that time,
 * so the methods that walk it use the mixer without a check.
 */
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "base/LogOnce.h"
#include "sound/Bank.h"
#include "sound/Engine.h"
#include "sound/Objects.h"
#include "sound/Output.h"
#include "sound/Tune.h"

namespace sound {

/// The engine that can be heard: carries out the deeds of events on the mixer. Ends are told in `render`.
class Player final : public Engine {
public:
    // Callbacks that still wait run from here, so what they use must outlive the player.
    ~Player() override { end(); }

    bool start() override;
    void end() override;
    bool isRunning() const override { return _output != nullptr; }
    void render() override;
    void suspend() override;
    void wake() override;
    bool setLanguage(std::string_view language) override;

    uint32_t loadBank(std::string bytes) override;
    bool unloadBank(uint32_t bankId) override;
    void unloadBank(uint32_t bankId, Unloaded unloaded) override;

    void registerObject(Object object, std::string_view name) override { _objects.add(object, name); }
    void unregisterObject(Object object) override;
    void setDefaultListener(Object listener) override { _objects.setDefaultListener(listener); }
    void addListener(Object object, Object listener) override;
    void removeListener(Object object, Object listener) override;
    void setPlace(Object object, const Place& place) override;
    void setVolume(Object object, Object listener, float volume) override;

    uint32_t post(uint32_t eventId, Object object, unsigned flags, Ended ended) override;
    void stop(uint32_t playingId, int milliseconds, Curve curve) override;
    void stopAll(Object object) override;
    void act(uint32_t eventId, Action action, Object object, int milliseconds, Curve curve) override;

    void setParameter(std::string_view name, float value, Object object) override;
    void setParameterOfPlaying(std::string_view name, float value, uint32_t playingId) override;
    void setSwitch(std::string_view group, std::string_view value, Object object) override;
    void setState(std::string_view group, std::string_view value) override;

private:
    struct Sound {
        Mixer::Voice voice;
        // Index into the event's deeds, by which `makeRoom` tells the sounds of one deed from
        // another's.
        size_t deed;
        float volume;
        // Scales the gain; 0 when the deed names none.
        uint32_t parameter;
    };

    /// One accepted post.
    struct Playing {
        End end;
        // Empty unless the poster asked with `End::EndOfEvent`.
        Ended ended;
        std::vector<Sound> sounds;
        Parameters parameters;
    };

    /// Where a deed stands that plays its recordings in turn.
    struct Turn {
        size_t next = 0;
        // On the monotonic clock, when the recording begun last will have played one round.
        double quietFrom = 0;
    };

    bool holds(const Event& event, const Deed& deed, const Playing& playing) const;
    void carryOut(const Bank& bank, const Event& event, size_t deed, Playing& playing);
    void play(const Bank& bank, const Event& event, size_t deed, Playing& playing);
    const std::string& chooseRecording(const Deed& deed, Turn& turn) const;
    void makeRoom(uint32_t eventId, size_t deed, int most);
    void chooseTune(const Bank& bank, const Deed& deed, Object object);

    Objects::Heard hear(const Playing& playing, const Sound& sound) const;
    void refresh(Object object);
    void refresh(const Playing& playing);
    Playing* find(uint32_t playingId);
    Recording findRecording(const Bank& bank, const std::string& name) const;
    void reportOnce(const std::string& recording);

    std::shared_ptr<Output> _output;
    // Refers to the mixer of `_output`, so it must be declared after it and go first.
    std::optional<Tune> _tune;
    Object _tuneObject = 0;
    std::map<uint32_t, Bank> _banks;
    Objects _objects;
    Values _states;
    std::vector<Playing> _playing;
    // By event id and index of the deed, so all objects share a turn.
    std::map<std::pair<uint32_t, size_t>, Turn> _turns;
    std::vector<std::function<void()>> _later;
    base::LogOnce _missing{"sound"};
};

}  // namespace sound
