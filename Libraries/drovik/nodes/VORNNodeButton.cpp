#include "drovik/nodes/VORNNodeButton.h"

#include "drovik/services/VornAudio.h"
#include "engine/events/Touch.h"

namespace drovik {

void VORNNodeButton::play(const Sound& sound) {
    if (sound.bank.empty() || sound.event.empty()) return;
    vornprotocol::VornAudio::getInstance()->playAudio(sound.bank, sound.event, sound.isForce, sound.params);
}

bool VORNNodeButton::isStray(const engine::Touch* touch) const {
    return _moveCancels && touch->getLocation().distance(touch->getStartLocation()) > _cancelDistance;
}

}  // namespace drovik
