#include "sound/QamWwise.h"
#include "sound/VornWise.h"
#include "sound/caches/BankCache.h"
#include "sound/caches/EventCache.h"
#include "sound/caches/VolumeCache.h"

namespace {

int toMilliseconds(float seconds) {
    return int(seconds * 1000);
}

}  // namespace

// ---- By name and number

QWReturn VornWise::postEvent(const std::string& given, bool isForce, const Callback& ended) {
    const std::string event = getNewName(given);
    const QWEventInfo* info = findEvent(event);
    if (!info) {
        addUnknownEvent(event);
        return {};
    }
    if (_isAsyncBankLoading && !_bankCache->isBankCached(info->bank)) {
        _bankCache->cacheBank(info->bank, [event = given, isForce, ended] {
            if (VornWise* facade = getCurrent()) facade->postEvent(event, isForce, ended);
        });
        return {.valid = true};
    }
    _bankCache->cacheBank(info->bank, nullptr);

    QWReturn result = postEvent(info->id, _volumeCache->getGameObjectID(info->volumeGroup), isForce, ended);
    result.valid = true;
    if (result.status == QWReturn::Forced)
        _warnings.add("Tip:" + event + "(Event)成功强制生效,但可能导致多个该事件叠加活动," + std::to_string(info->id) +
                      "(EventID)");
    else if (result.status == QWReturn::Refused)
        _warnings.add("Tip:" + event + "(Event)未生效,因为事件参数`isForce`不允许叠加");
    return result;
}

QWReturn VornWise::postEvent(uint32_t eventId, sound::Object object, bool isForce, const Callback& ended) {
    if (!isForce && _eventCache->isPlaying(eventId)) return {.status = QWReturn::Refused};
    return {.status = isForce ? QWReturn::Forced : QWReturn::Posted,
            .eventId = eventId,
            .playingId = postNow(eventId, object, ended)};
}

uint32_t VornWise::postNow(uint32_t eventId, sound::Object object, const Callback& ended) {
    // The end comes on any thread, and its callback may end the facade or post again.
    const auto end = [](const sound::End& end) {
        if (!(end.type & sound::End::EndOfEvent)) return;
        later([eventId = end.eventId, playingId = end.playingId] {
            if (VornWise* facade = getCurrent()) facade->_eventCache->excuteEndOfEventCallback(eventId, playingId);
            if (VornWise* facade = getCurrent()) facade->_eventCache->removePlayInfoOfEvent(eventId, playingId);
        });
    };
    const uint32_t playingId = soundEngine().post(eventId, object, sound::End::EndOfEvent, end);
    if (playingId) _eventCache->addPlayInfoOfEvent(eventId, playingId, {ended});
    return playingId;
}

// ---- By bank, switch and state

QWReturn VornWise::postEventByBnk(const std::string& path, const std::string& event) {
    return postEventByBnk(path, event, {}, true);
}

QWReturn VornWise::postEventByBnk(const std::string& path, const std::string& event,
                                  const std::vector<QWDrovikParam>& params, bool isForce) {
    QWReturn result;
    _errors.clear();
    _warnings.clear();
    if (needBank(path)) {
        result = postEvent(event, isForce);
        for (const QWDrovikParam& param : params) setParameterByEvent(getNewName(event), param.name, param.value);
    }
    handOutLogs(result);
    return result;
}

QWReturn VornWise::postEventBySwitch(const std::string& event, const std::string& group, const std::string& value,
                                     bool isForce, const Callback& ended) {
    _errors.clear();
    _warnings.clear();
    setSwitch(group, value, QamWwise::Listener);
    QWReturn result = postEvent(event, isForce, ended);
    handOutLogs(result);
    return result;
}

QWReturn VornWise::postEventByState(const std::string& event, const std::string& group, const std::string& value,
                                    bool isForce, const Callback& ended) {
    _errors.clear();
    _warnings.clear();
    setState(group, value);
    QWReturn result = postEvent(event, isForce, ended);
    handOutLogs(result);
    return result;
}

bool VornWise::postEventBySwitch(const std::string& value, bool isForce, const Callback& ended) {
    std::string event, group, text;
    if (value.empty() || !searchSwitch(value, event, group, text)) return false;
    setSwitch(group, value, QamWwise::Listener);
    postEvent(event, isForce, ended);
    return true;
}

bool VornWise::postEventByState(const std::string& value, bool isForce, const Callback& ended) {
    std::string event, group, bank, text;
    if (value.empty() || !searchState(value, event, group, bank, text)) return false;
    _bankCache->cacheBank(bank, nullptr);
    setState(group, value);
    postEvent(event, isForce, ended);
    return true;
}

// ---- Stop, pause, resume

void VornWise::stop(const std::string& event) {
    const QWEventInfo* info = findEvent(event);
    if (!info) return;
    for (const uint32_t playingId : _eventCache->getPlayIDsByEvent(info->id))
        if (playingId != NoPlayingId) soundEngine().stop(playingId, 0, QWCurveType::Linear);
}

void VornWise::stop(const QWReturn& posted, int milliseconds, QWCurveType curve) {
    if (posted.playingId) soundEngine().stop(posted.playingId, milliseconds, curve);
}

void VornWise::stopAllEvent(float seconds) {
    const int fade = toMilliseconds(seconds);
    if (fade == 0) return soundEngine().stopAll(QamWwise::Listener);
    for (const uint32_t eventId : _eventCache->getEvents())
        for (const uint32_t playingId : _eventCache->getPlayIDsByEvent(eventId))
            soundEngine().stop(playingId, fade, QWCurveType::Linear);
}

void VornWise::actOnAllEvents(sound::Engine::Action action, float seconds) {
    for (const uint32_t eventId : _eventCache->getEvents())
        soundEngine().act(eventId, action, QamWwise::Listener, toMilliseconds(seconds), QWCurveType::Linear);
}

void VornWise::pauseAllEvent(float seconds) {
    actOnAllEvents(sound::Engine::Action::Pause, seconds);
}

void VornWise::resumeAllEvent(float seconds) {
    actOnAllEvents(sound::Engine::Action::Resume, seconds);
}

int VornWise::retainBank(const std::string& bank, const Callback& loaded) {
    return _bankCache->retain(bank, loaded);
}

int VornWise::releaseBank(const std::string& bank, const Callback& released) {
    return _bankCache->release(bank, released);
}
