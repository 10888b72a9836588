/*
 * Plays events from scene nodes, each pair of event and node on a sound object of its own.
 * post3DEvent finds the event, sees to its bank and hands over to post, which registers the object
 * and starts the sound; update then moves the objects along with their nodes. The end of the event
 * leads through finish to remove, which unregisters the object.
 */
#include "sound/caches/EmitterCache.h"

#include "engine/stage/Director.h"
#include "sound/Id.h"
#include "sound/QamWwise.h"
#include "sound/caches/BankCache.h"

namespace {

/// The same for the same event on the same node.
sound::Object emitterId(const std::string& event, const engine::Node* node) {
    // With a seed of 0 the shifts vanish, so the first round gives the event's hash plus the
    // constant; the second mixes the node in.
    const auto combine = [](uint64_t seed, uint64_t hash) {
        return seed ^ (hash + 0x9e3779b9 + (seed << 6) + (seed >> 2));
    };
    return combine(combine(0, std::hash<std::string>()(event)), std::hash<const engine::Node*>()(node));
}

}  // namespace

bool VornWise::post3DEvent(const std::string& event, engine::Node* node, const Callback& ended) {
    const QWEventInfo* info = findEvent(event);
    if (!info || !node) return true;
    // Comes before the post: with no callback given, a bank that isn't cached yet is loaded on the
    // spot.
    _bankCache->cacheBank(info->bank, nullptr);
    _emitterCache->post(event, node, ended);
    return true;
}

void VornWise::EmitterCache::post(const std::string& event, engine::Node* node, const Callback& ended) {
    const sound::Object emitter = emitterId(event, node);
    if (_emitters.contains(emitter)) return;
    soundEngine().registerObject(emitter);
    soundEngine().addListener(emitter, QamWwise::Listener);
    _emitters.emplace(emitter, QWEmitterInfo{node, ended});

    const auto finishLater = [](const sound::End& end) { later([emitter = end.object] { finish(emitter); }); };
    // A failed post undoes the registration, and `ended` is not called.
    if (!soundEngine().post(sound::idOf(event), emitter, sound::End::EndOfEvent, finishLater)) remove(emitter);
}

void VornWise::EmitterCache::update() {
    for (const auto& [emitter, info] : _emitters) {
        const engine::Vec2 point = info.node->convertToWorldSpaceAR({0, 0});
        glm::vec3 position;
        sound::Place place;
        engineWorldPosToAkWorldPos({point.x, point.y, 0}, position);
        AkWorldPosToAkSoundPos(position, place);
        soundEngine().setPlace(emitter, place);
    }
}

/// The callback may end the facade, so it is looked up again.
void VornWise::EmitterCache::finish(sound::Object emitter) {
    VornWise* facade = getCurrent();
    if (!facade) return;
    const auto found = facade->_emitterCache->_emitters.find(emitter);
    if (found == facade->_emitterCache->_emitters.end()) return;
    // A copy, since the callback may clear the emitters. The emitter is still recorded meanwhile,
    // so posting the same event on the same node from the callback does nothing.
    if (const Callback ended = found->second.ended) ended();
    remove(emitter);
}

void VornWise::EmitterCache::remove(sound::Object emitter) {
    VornWise* facade = getCurrent();
    if (!facade || !facade->_emitterCache->_emitters.erase(emitter)) return;
    soundEngine().removeListener(emitter, QamWwise::Listener);
    soundEngine().unregisterObject(emitter);
}

void VornWise::engineWorldPosToAkWorldPos(const glm::vec3& world, glm::vec3& position) {
    static engine::Size half(-1, -1);
    // The width of -1 marks a size not read yet. In a window of 1280 by 720, a node at (1280, 360)
    // lands at (640, 0), as the origin moves to the centre.
    if (half.width <= 0) {
        const engine::Size size = engine::Director::get().getWinSize();
        half = engine::Size(size.width / 2, size.height / 2);
    }
    position = {world.x - half.width, world.y - half.height, world.z};
}

void VornWise::AkWorldPosToAkSoundPos(const glm::vec3& position, sound::Place& place) {
    place = {.front = {0, 1, 0}, .top = {0, 0, 1}, .position = position};
}
