#include "system/PlayerSwitches.h"

#include "component_framework/AudioCtrl.h"
#include "drovik/script/BTManger.h"
#include "engine/stage/Vibrator.h"
#include "player/wlUserData.h"
#include "sound/VornWise.h"
#include "system/WareloomSystem.h"

namespace {

void tellScripts(const char* name, bool on) {
    BTManger::getInstance()->setGlobalDataVar(name, on ? "1" : "0");
}

void share(VornWise::Switch which, bool on) {
    auto* files = ririr::AudioCtrl::getInstance();
    switch (which) {
        case VornWise::Switch::Music:
            if (files->isMusicOn() != on) files->switchBGMusic();
            return tellScripts("音乐是否打开", on);
        case VornWise::Switch::Effects:
            if (files->isEffectsOn() != on) files->switchEFSound();
            return tellScripts("音效是否打开", on);
        case VornWise::Switch::Vibration:
            break;
    }
    engine::Vibrator::get().setEnabled(on);
    WL::wlUserData* player = WL::WareloomSystem::getInstance()->getUserData();
    if (player->getVibrate() == on) return;
    player->setVibrate(on);
    player->saveData(0.5f);
}

}  // namespace

void shareSwitches() {
    VornWise::setSwitchListener(share);
}
