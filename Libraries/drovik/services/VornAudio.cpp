#include "drovik/services/VornAudio.h"

namespace vornprotocol {

VornAudio* VornAudio::getInstance() {
    static auto* instance = new VornAudio;
    return instance;
}

void VornAudio::playAudio(const std::string& event) {
    if (const auto impl = _impl) impl->playAudio(event);
}

void VornAudio::playAudio(const std::string& bank, const std::string& event) {
    if (const auto impl = _impl) impl->playAudio(bank, event);
}

void VornAudio::playAudio(const std::string& bank, const std::string& event, bool isForce,
                          const std::vector<AudioParam>& params) {
    if (const auto impl = _impl) impl->playAudio(bank, event, isForce, params);
}

void VornAudio::setEventVolume(const std::string& bank, const std::string& event, int volume) {
    if (const auto impl = _impl) impl->setEventVolume(bank, event, volume);
}

}  // namespace vornprotocol
