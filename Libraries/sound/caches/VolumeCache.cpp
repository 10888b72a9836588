/*
 * Gives each cached volume but 100 a registered sound object with that volume set, so that events
 * of equal volume can share it.
 */
#include "sound/caches/VolumeCache.h"

#include "sound/QamWwise.h"

void VornWise::VolumeCache::cacheVolume(int volume) {
    if (volume == 100 || _objects.contains(volume)) return;
    const sound::Object object = GAMEOBJECTID++;
    soundEngine().registerObject(object, "VolumeCache");
    // Percent becomes a factor: 50 is set as 0.5.
    soundEngine().setVolume(object, sound::AllListeners, float(volume) / 100);
    _objects.emplace(volume, object);
}

sound::Object VornWise::VolumeCache::getGameObjectID(int volume) const {
    const auto found = _objects.find(volume);
    return found == _objects.end() ? QamWwise::Listener : found->second;
}

void VornWise::VolumeCache::clear() {
    GAMEOBJECTID = First;
    for (const auto& [volume, object] : _objects) soundEngine().unregisterObject(object);
    _objects.clear();
}
