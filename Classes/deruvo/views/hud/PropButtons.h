#pragma once

#include <optional>

namespace drovik {
class QuiverVornManager;
}

namespace Vellora {

/// What a booster's button shows. What isn't given stays as it was.
struct PropButtonLook {
    std::optional<bool> isUnlocked;
    std::optional<int> unlockLevel;
    std::optional<int> count;
    std::optional<int> price;
};

/// `button` is the scene of the button; null while there is none.
void showPropButton(drovik::QuiverVornManager* button, const PropButtonLook& look);

}  // namespace Vellora
