#include "drovik/actions/EventActions.h"

#include "drovik/services/VornAudio.h"
#include "engine/stage/Vibrator.h"
#include "engine/values/EngineConfig.h"

namespace drovik {

void VORNSoundEffect::update(float) {
    if (!EngineConfig::getCCBAudioEnable()) return;
    vornprotocol::VornAudio::getInstance()->playAudio(_data.file.substr(0, _data.file.rfind('.')));
}

void VORNWiseEffect::update(float) {
    if (!EngineConfig::getCCBAudioEnable()) return;
    std::vector<vornprotocol::AudioParam> parameters;
    for (const engine::Value& each : _data.parameters) {
        vornprotocol::AudioParam parameter;
        parameter.name = each[size_t(0)].asString();
        parameter.value = each[size_t(1)].asFloat();
        parameters.push_back(std::move(parameter));
    }
    auto* audio = vornprotocol::VornAudio::getInstance();
    audio->setEventVolume(_data.bank, _data.event, _data.volume);
    audio->playAudio(_data.bank, _data.event, _data.isForce, parameters);
}

void VORNShakeEffect::update(float) {
    engine::Vibrator::get().vibrate(_data.first, _data.second);
}

void VORNShake2Effect::update(float) {
    engine::Vibrator::get().playVibrationSequence(_data);
}

}  // namespace drovik
