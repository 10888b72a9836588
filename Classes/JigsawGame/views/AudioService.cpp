#include "JigsawGame/views/AudioService.h"

#include "JigsawGame/model/GlobalConfig.h"

namespace ns_JigsawPlay {

AudioService* AudioService::getInstance() {
    static auto* instance = new AudioService;
    return instance;
}

void AudioService::initAudio() {
    _layer = vornutils::loadSceneLayer(GlobalConfig::drovikSoundEffect);
}

void AudioService::play(const char* function) {
    if (!_layer) return;
    _layer->runBehaviacWhitFunName(function);
    _layer->stopAllBehaviacs();  // off stage, no tick would let the ended script go
}

}  // namespace ns_JigsawPlay
