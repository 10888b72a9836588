#pragma once

#include "sound/VornWise.h"

/// One sound object for each volume that events have, besides the full one.
class VornWise::VolumeCache {
public:
    /// In percent.
    void cacheVolume(int volume);
    /// The default object when the volume has none.
    sound::Object getGameObjectID(int volume) const;
    void clear();

private:
    static constexpr sound::Object First = 2;
    static inline sound::Object GAMEOBJECTID = First;  ///< Of the next object.

    std::map<int, sound::Object> _objects;
};
