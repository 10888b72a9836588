/*
 * Writes the given parts of a look into the button scene's variables, then refreshes the scene
 * once.
 */
#include "deruvo/views/hud/PropButtons.h"

#include "deruvo/views/SceneScripts.h"
#include "drovik/script/QuiverVornManager.h"

namespace Vellora {

void showPropButton(drovik::QuiverVornManager* button, const PropButtonLook& look) {
    const auto tell = [&](const char* name, const std::optional<int>& number) {
        if (number) setVariables(button, {{name, std::to_string(*number)}});
    };
    // An optional that holds false still counts as given, so it writes "否".
    if (look.isUnlocked) setVariables(button, {{"P-是否解锁", *look.isUnlocked ? "是" : "否"}});
    tell("P-道具数量", look.count);
    tell("P-购买金币数", look.price);
    tell("P-解锁等级", look.unlockLevel);
    refresh(button);
}

}  // namespace Vellora
