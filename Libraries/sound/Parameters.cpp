#include <algorithm>

#include "sound/QamWwise.h"
#include "sound/VornWise.h"
#include "sound/caches/EventCache.h"
#include "sound/caches/VolumeCache.h"

QWReturn VornWise::setParameter(const std::string& name, float value) {
    return setParameter("", NoPlayingId, name, value, true, false);
}

QWReturn VornWise::setParameter(const std::string& event, uint32_t playingId, const std::string& name, float value,
                                bool post, bool isForce) {
    QWReturn result;
    if (name.empty()) return result;
    if (post && !event.empty()) {
        std::string owner;
        searchParameter(name, owner);
        result = postEvent(owner, isForce);
    }
    if (playingId == NoPlayingId)
        soundEngine().setParameter(name, value, QamWwise::Listener);
    else
        soundEngine().setParameterOfPlaying(name, value, playingId);
    return result;
}

QWReturn VornWise::setParameterByEvent(const std::string& event, const std::string& name, float value) {
    QWReturn result;
    const QWEventInfo* info = findEvent(event);
    if (!info) {
        addUnknownEvent(event);
        return result;
    }
    // Nothing is posted: the parameter may belong to another event as well, which would begin to sound.
    for (const uint32_t playingId : _eventCache->getPlayIDsByEvent(info->id))
        if (playingId != NoPlayingId) result = setParameter(event, playingId, name, value, false, false);
    return result;
}

bool VornWise::setSwitch(const std::string& group, const std::string& value, sound::Object object) {
    soundEngine().setSwitch(group, value, object);
    return true;
}

bool VornWise::setState(const std::string& group, const std::string& value) {
    soundEngine().setState(group, value);
    return true;
}

void VornWise::setVolume(int volume) {
    soundEngine().setVolume(QamWwise::Listener, sound::AllListeners, float(std::max(volume, 0)) / 100);
}

QWReturn VornWise::setEventVolume(const std::string& path, const std::string& event, int volume) {
    QWReturn result{.status = QWReturn::VolumeNotStored};
    if (path.empty() || event.empty()) return result;
    if (!needBank(path)) {
        handOutLogs(result);
        return result;
    }
    if (QWEventInfo* info = findEvent(event)) {
        info->volumeGroup = volume;
        _volumeCache->cacheVolume(volume);
        result.valid = true;
        result.status = QWReturn::VolumeStored;
    } else {
        addUnknownEvent(event);
    }
    return result;
}
