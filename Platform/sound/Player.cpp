/*
 * Turns posted events into voices on the mixer and tells their posters when they are over. `post`
 * looks up the event in the banks, carries out those deeds whose switches and states hold, and
 * keeps the voices in `_playing`; changes to an object then reach them through `refresh`, which
 * works out gain and pan again with `hear`. `render` has to be called regularly, because there
 * finished posts leave the list and waiting callbacks run. `start` comes before posts and bank
 * loads, which give 0 without it.
 */
#include "sound/Player.h"

#include <algorithm>
#include <atomic>

#include "base/Chance.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "sound/Id.h"

namespace sound {

namespace {

uint32_t newPlayingId() {
    static std::atomic<uint32_t> last = 14;
    return ++last;
}

float seconds(int milliseconds) {
    return float(milliseconds) / 1000;
}

}  // namespace

std::unique_ptr<Engine> Engine::create() {
    return std::make_unique<Player>();
}

// ---- Life

bool Player::start() {
    if (_output) return true;
    _output = Output::open();
    _output->mixer().resetBuses();
    _tune.emplace(_output->mixer());
    return true;
}

void Player::end() {
    if (!_output) return;
    // Taken out first, so that the callbacks below, which may call the player again, find an empty
    // list and can't disturb the loop.
    const auto playing = std::exchange(_playing, {});
    for (const Playing& one : playing)
        for (const Sound& sound : one.sounds) _output->mixer().stop(sound.voice);
    _tune->choose({}, 0);
    _tune.reset();
    _output.reset();
    _banks.clear();
    _objects.clear();
    _states.clear();
    _turns.clear();
    // Callbacks come last, when the output is let go and the banks, objects and states are
    // cleared.
    for (const auto& task : std::exchange(_later, {})) task();
    for (const Playing& one : playing)
        if (one.ended) one.ended(one.end);
}

void Player::render() {
    if (!_output) return;
    _output->update();

    // Finished posts are moved aside, and their callbacks run only after the list has settled: a
    // callback may post again, which changes `_playing`.
    std::vector<Playing> over;
    std::erase_if(_playing, [&](Playing& playing) {
        std::erase_if(playing.sounds, [&](const Sound& sound) { return !_output->mixer().isPlaying(sound.voice); });
        // A post whose deeds started no sound is empty from the start and ends here at the next
        // call.
        if (!playing.sounds.empty()) return false;
        over.push_back(std::move(playing));
        return true;
    });
    for (const auto& task : std::exchange(_later, {})) task();
    for (const Playing& playing : over)
        if (playing.ended) playing.ended(playing.end);
}

void Player::suspend() {
    if (_output) _output->suspend();
}

void Player::wake() {
    if (_output) _output->wake();
}

bool Player::setLanguage(std::string_view language) {
    if (!_output) return false;
    setState("Language", language);
    return true;
}

// ---- Banks

uint32_t Player::loadBank(std::string bytes) {
    static std::atomic<uint32_t> last = 0;
    if (!_output) return 0;
    auto bank = unpackBank(std::move(bytes));
    if (!bank) return 0;
    if (!bank->events.error.empty()) base::log::warning("sound", "Events of a bank: %s", bank->events.error.c_str());
    const uint32_t id = ++last;
    _banks.emplace(id, std::move(*bank));
    return id;
}

bool Player::unloadBank(uint32_t bankId) {
    return _banks.erase(bankId) > 0;
}

void Player::unloadBank(uint32_t bankId, Unloaded unloaded) {
    if (!_output) return;
    // The bank goes at once, while the task is being made; only the news waits for `render` or
    // `end`.
    _later.push_back([done = unloadBank(bankId), bankId, unloaded = std::move(unloaded)] { unloaded(bankId, done); });
}

Recording Player::findRecording(const Bank& bank, const std::string& name) const {
    const auto found = bank.recordings.find(name);
    // The empty recording makes `Reader::open` give null, which leads `play` to `reportOnce`.
    return found == bank.recordings.end() ? Recording() : found->second;
}

void Player::reportOnce(const std::string& recording) {
    _missing.warn("The recording " + recording + " is missing or broken");
}

// ---- Objects

void Player::unregisterObject(Object object) {
    stopAll(object);
    _objects.remove(object);
}

void Player::addListener(Object object, Object listener) {
    _objects.addListener(object, listener);
    refresh(object);
}

void Player::removeListener(Object object, Object listener) {
    _objects.removeListener(object, listener);
    refresh(object);
}

void Player::setPlace(Object object, const Place& place) {
    _objects.setPlace(object, place);
    refresh(object);
}

void Player::setVolume(Object object, Object listener, float volume) {
    _objects.setVolume(object, volume);
    refresh(object);
}

void Player::setParameter(std::string_view name, float value, Object object) {
    _objects.setParameter(object, idOf(name), value);
    refresh(object);
}

void Player::setParameterOfPlaying(std::string_view name, float value, uint32_t playingId) {
    if (Playing* playing = find(playingId)) {
        playing->parameters[idOf(name)] = value;
        refresh(*playing);
    }
}

void Player::setSwitch(std::string_view group, std::string_view value, Object object) {
    // Needs no `refresh`: switches are only read when an event is posted, so sounds that already
    // play stay as they are.
    _objects.setSwitch(object, group, value);
}

void Player::setState(std::string_view group, std::string_view value) {
    _states.insert_or_assign(std::string(group), std::string(value));
}

Objects::Heard Player::hear(const Playing& playing, const Sound& sound) const {
    Objects::Heard heard = _objects.hear(playing.end.object);
    heard.gain *= sound.volume;
    if (sound.parameter) {
        const auto own = playing.parameters.find(sound.parameter);
        const float* value =
            own != playing.parameters.end() ? &own->second : _objects.parameter(playing.end.object, sound.parameter);
        if (value) heard.gain *= std::clamp(*value / 100, 0.0f, 1.0f);
    }
    return heard;
}

void Player::refresh(Object object) {
    for (const Playing& playing : _playing)
        if (playing.end.object == object) refresh(playing);
}

void Player::refresh(const Playing& playing) {
    for (const Sound& sound : playing.sounds) {
        const Objects::Heard heard = hear(playing, sound);
        _output->mixer().setGain(sound.voice, heard.gain, heard.pan);
    }
}

// ---- Posts

uint32_t Player::post(uint32_t eventId, Object object, unsigned flags, Ended ended) {
    if (!_output || !_objects.has(object)) return 0;
    // Banks are tried by rising id, so the one loaded first wins when several hold the event.
    for (const auto& [id, bank] : _banks) {
        const Event* event = bank.find(eventId);
        if (!event) continue;
        Playing playing{.end = {End::EndOfEvent, newPlayingId(), eventId, object}};
        if (flags & End::EndOfEvent) playing.ended = std::move(ended);
        for (size_t i = 0; i < event->deeds.size(); ++i)
            if (holds(*event, event->deeds[i], playing)) carryOut(bank, *event, i, playing);
        // Added only after its deeds, so a Stop deed that names its own event ends earlier posts
        // and not this one.
        _playing.push_back(std::move(playing));
        return _playing.back().end.playingId;
    }
    return 0;
}

/// Whether switches and states are as the deed wants them.
bool Player::holds(const Event& event, const Deed& deed, const Playing& playing) const {
    const auto isSet = [&](Deed::Condition Deed::*member, const Values& values) {
        const Deed::Condition& wanted = deed.*member;
        if (wanted.group.empty()) return true;
        const auto set = values.find(wanted.group);
        if (set != values.end()) return set->second == wanted.value;
        // A group that was never set counts as having the value wanted by the first deed of the
        // event that names it. If the deeds want Grass, then Stone, Grass holds. The search always
        // finds something, since `deed` is itself one of `event.deeds`.
        const auto first =
            std::ranges::find(event.deeds, wanted.group, [&](const Deed& other) { return (other.*member).group; });
        return ((*first).*member).value == wanted.value;
    };
    return isSet(&Deed::whenSwitch, _objects.switches(playing.end.object)) && isSet(&Deed::whenState, _states);
}

void Player::carryOut(const Bank& bank, const Event& event, size_t index, Playing& playing) {
    const Deed& deed = event.deeds[index];
    Mixer& mixer = _output->mixer();
    switch (deed.verb) {
        case Deed::Verb::Play:
            play(bank, event, index, playing);
            break;
        case Deed::Verb::Stop:
            // These names are events, and only their posts on the same object stop. 0.5 seconds go
            // out as 500 milliseconds.
            for (const std::string& name : deed.names)
                act(idOf(name), Action::Stop, playing.end.object, int(deed.seconds * 1000), Curve::Linear);
            break;
        case Deed::Verb::Mute:
        case Deed::Verb::Unmute:
            for (const std::string& bus : deed.names)
                mixer.setBus(idOf(bus), deed.verb == Deed::Verb::Mute ? 0 : 1, deed.seconds);
            break;
        case Deed::Verb::Tune:
            chooseTune(bank, deed, playing.end.object);
            break;
        case Deed::Verb::EndTune:
            _tune->choose({}, deed.seconds);
            break;
        case Deed::Verb::StopTune:
            _tune->stop(deed.seconds);
            break;
        case Deed::Verb::PlayTune:
            // Only an empty place takes the deed's own tune; one already chosen goes on. While
            // stopped, `choose` just remembers it, and `resume` starts it.
            if (!_tune->isChosen() && !deed.names.empty()) chooseTune(bank, deed, playing.end.object);
            _tune->resume(deed.seconds);
            break;
    }
}

void Player::chooseTune(const Bank& bank, const Deed& deed, Object object) {
    const std::string& name = deed.names.front();
    // The music belongs to the object that chose last, even if the tune stays the same, and
    // `stopAll` ends it only for that object.
    _tuneObject = object;
    if (!_tune->choose({name, findRecording(bank, name), deed.volume, idOf("music")}, deed.seconds)) reportOnce(name);
}

void Player::play(const Bank& bank, const Event& event, size_t index, Playing& playing) {
    const Deed& deed = event.deeds[index];
    Turn& turn = _turns[{playing.end.eventId, index}];
    const std::string& name = chooseRecording(deed, turn);
    auto reader = Reader::open(findRecording(bank, name), deed.loop);
    if (!reader) return reportOnce(name);
    turn.quietFrom = base::clock::monotonicSeconds() + double(reader->length()) / Rate;
    // Comes after the reader has opened, so a broken recording ends no other sound.
    if (deed.most > 0) makeRoom(playing.end.eventId, index, deed.most);

    Sound sound{.deed = index, .volume = deed.volume};
    if (!deed.parameter.empty()) sound.parameter = idOf(deed.parameter);
    const Objects::Heard heard = hear(playing, sound);
    sound.voice = _output->mixer().play(std::move(reader), {heard.gain, heard.pan, idOf(deed.bus), deed.seconds});
    playing.sounds.push_back(sound);
}

// Needs at least one name. In turn, three names give 0, 1, 2 and then 0 again. If a sound of 2
// seconds begins at 10, `quietFrom` is 12; with a `restart` of 3, a post at 14 goes on in turn and
// one at 15 begins with the first name.
const std::string& Player::chooseRecording(const Deed& deed, Turn& turn) const {
    const size_t count = deed.names.size();
    if (!deed.inTurn) return deed.names[size_t(base::chance::integer(0, int64_t(count) - 1))];
    if (base::clock::monotonicSeconds() - turn.quietFrom >= deed.restart) turn.next = 0;
    return deed.names[turn.next++ % count];
}

/// Ends the oldest sounds of a deed, so that one more keeps to the largest number.
void Player::makeRoom(uint32_t eventId, size_t deed, int most) {
    std::vector<Mixer::Voice> voices;
    for (const Playing& playing : _playing)
        if (playing.end.eventId == eventId)
            for (const Sound& sound : playing.sounds)
                if (sound.deed == deed) voices.push_back(sound.voice);
    _output->mixer().forgetEnded(voices);
    // `_playing` keeps the order of posts, so the oldest voices come first. With `most` 2 and two
    // voices, only the first is stopped, which leaves one beside the new sound.
    for (size_t i = 0; i + size_t(most) <= voices.size(); ++i) _output->mixer().stop(voices[i], 0.03f);
}

// ---- What plays

Player::Playing* Player::find(uint32_t playingId) {
    const auto found = std::ranges::find(_playing, playingId, [](const Playing& one) { return one.end.playingId; });
    return found == _playing.end() ? nullptr : &*found;
}

// The post stays in `_playing` until `render` finds that none of its sounds play, and only then is
// its end told.
void Player::stop(uint32_t playingId, int milliseconds, Curve curve) {
    if (const Playing* playing = find(playingId))
        for (const Sound& sound : playing->sounds) _output->mixer().stop(sound.voice, seconds(milliseconds), curve);
}

void Player::stopAll(Object object) {
    for (const Playing& playing : _playing)
        if (playing.end.object == object) stop(playing.end.playingId, 0, Curve::Linear);
    if (_tune && _tuneObject == object) _tune->choose({}, 0);
}

void Player::act(uint32_t eventId, Action action, Object object, int milliseconds, Curve curve) {
    for (const Playing& playing : _playing) {
        if (playing.end.eventId != eventId || playing.end.object != object) continue;
        for (const Sound& sound : playing.sounds) {
            Mixer& mixer = _output->mixer();
            if (action == Action::Stop) mixer.stop(sound.voice, seconds(milliseconds), curve);
            if (action == Action::Pause) mixer.pause(sound.voice, seconds(milliseconds), curve);
            if (action == Action::Resume) mixer.resume(sound.voice, seconds(milliseconds), curve);
        }
    }
}

}  // namespace sound
