#include "deruvo/views/board/effects/SoundManager.h"

#include <memory>

#include "sound/VornWise.h"

namespace Vellora {

namespace {

std::unique_ptr<SoundManager> instance;

}  // namespace

SoundManager* SoundManager::getInstance() {
    if (!instance) instance = std::make_unique<SoundManager>();
    return instance.get();
}

void SoundManager::destroyInstance() {
    instance.reset();
}

void SoundManager::playSoundEffect(const std::string& name) {
    if (!name.empty()) VornWise::post(name);
}

}  // namespace Vellora
