#pragma once

#include <algorithm>
#include <set>
#include <sstream>
#include <string>
#include <vector>

#include "sound/Engine.h"
#include "sound/Id.h"
#include "sound/QamWwise.h"

/// Stands in for the sound engine: writes down what it is asked, and ends what plays when a test says so.
class FakeEngine : public sound::Engine {
public:
    /// From now on the facade gets one of these; `current` is the latest.
    static void install() {
        QamWwise::setEngineMaker([] { return std::make_unique<FakeEngine>(); });
    }
    static inline FakeEngine* current = nullptr;
    static inline bool starts = true;

    FakeEngine() { current = this; }
    ~FakeEngine() override { current = current == this ? nullptr : current; }

    /// What was asked since the last call.
    std::vector<std::string> takeCalls() { return std::exchange(_calls, {}); }

    void finish(uint32_t playingId) {
        const auto found = std::ranges::find(_playing, playingId, [](const Playing& one) { return one.end.playingId; });
        if (found == _playing.end()) return;
        const Playing playing = *found;
        _playing.erase(found);
        if (playing.ended) playing.ended(playing.end);
    }
    void finishAll() {
        while (!_playing.empty()) finish(_playing.back().end.playingId);
    }
    /// The end of an instance, to be told whenever the test likes.
    std::function<void()> takeNotification(uint32_t playingId) {
        const auto found = std::ranges::find(_playing, playingId, [](const Playing& one) { return one.end.playingId; });
        return [playing = *found] { playing.ended(playing.end); };
    }

    bool start() override { return _running = starts; }
    void end() override { _running = false; }
    bool isRunning() const override { return _running; }
    void render() override {}
    void suspend() override { note("suspend"); }
    void wake() override { note("wake"); }
    bool setLanguage(std::string_view) override { return true; }

    uint32_t loadBank(std::string bytes) override {
        if (bytes == "damaged") return 0;
        note("load", bytes);
        return ++_lastBank;
    }
    bool unloadBank(uint32_t bankId) override {
        note("unload", bankId);
        return true;
    }
    void unloadBank(uint32_t bankId, Unloaded unloaded) override {
        note("unload later", bankId);
        unloaded(bankId, true);
    }

    void registerObject(sound::Object object, std::string_view name) override {
        _objects.insert(object);
        note("register", object);
    }
    void unregisterObject(sound::Object object) override {
        _objects.erase(object);
        note("unregister", object);
    }
    void setDefaultListener(sound::Object) override {}
    void addListener(sound::Object, sound::Object) override {}
    void removeListener(sound::Object, sound::Object) override {}
    void setPlace(sound::Object object, const sound::Place& place) override {
        note("place", place.position.x, place.position.y);
    }
    void setVolume(sound::Object object, sound::Object, float volume) override { note("volume", object, volume); }

    uint32_t post(uint32_t eventId, sound::Object object, unsigned, Ended ended) override {
        if (!_running || refuses || !_objects.contains(object)) return 0;
        note("post", eventId, object);
        _playing.push_back({{sound::End::EndOfEvent, ++_lastPlaying, eventId, object}, std::move(ended)});
        return _lastPlaying;
    }
    bool refuses = false;
    uint32_t lastPlaying() const { return _lastPlaying; }

    void stop(uint32_t playingId, int milliseconds, sound::Curve curve) override {
        note("stop", playingId, milliseconds, int(curve));
    }
    void stopAll(sound::Object object) override { note("stop all", object); }
    void act(uint32_t eventId, Action action, sound::Object object, int milliseconds, sound::Curve) override {
        note(action == Action::Pause ? "pause" : "resume", eventId, object, milliseconds);
    }
    void setParameter(std::string_view name, float value, sound::Object object) override {
        note("parameter", name, value, "on", object);
    }
    void setParameterOfPlaying(std::string_view name, float value, uint32_t playingId) override {
        note("parameter", name, value, "of", playingId);
    }
    void setSwitch(std::string_view group, std::string_view value, sound::Object object) override {
        note("switch", group, value, object);
    }
    void setState(std::string_view group, std::string_view value) override { note("state", group, value); }

private:
    struct Playing {
        sound::End end;
        Ended ended;
    };

    template <class... Words>
    void note(const Words&... words) {
        std::ostringstream line;
        const char* gap = "";
        ((line << gap << words, gap = " "), ...);
        _calls.push_back(line.str());
    }

    std::vector<std::string> _calls;
    std::vector<Playing> _playing;
    std::set<sound::Object> _objects;
    bool _running = false;
    uint32_t _lastBank = 0;
    static inline uint32_t _lastPlaying = 14;
};
