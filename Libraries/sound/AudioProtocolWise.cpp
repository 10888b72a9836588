/*
 * Passes each sound request of a scene on to VornWise; the calls with a bank do nothing when there
 * is no instance, while the one with an event alone uses the static `post`.
 */
#include "sound/AudioProtocolWise.h"

#include "sound/VornWise.h"

void AudioProtocolWise::playAudio(const std::string& event) {
    VornWise::post(event);
}

void AudioProtocolWise::playAudio(const std::string& bank, const std::string& event) {
    if (VornWise* facade = VornWise::getInstance()) facade->postEventByBnk(bank, event);
}

void AudioProtocolWise::playAudio(const std::string& bank, const std::string& event, bool isForce,
                                  const std::vector<vornprotocol::AudioParam>& params) {
    // The facade takes its own parameter type, so the four fields are copied over in the same
    // order.
    std::vector<QWDrovikParam> converted;
    for (const vornprotocol::AudioParam& param : params)
        converted.push_back({param.name, param.value, param.second, param.third});
    if (VornWise* facade = VornWise::getInstance()) facade->postEventByBnk(bank, event, converted, isForce);
}

void AudioProtocolWise::setEventVolume(const std::string& bank, const std::string& event, int volume) {
    if (VornWise* facade = VornWise::getInstance()) facade->setEventVolume(bank, event, volume);
}
