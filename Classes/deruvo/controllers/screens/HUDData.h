#pragma once

#include <string>

#include "deruvo/controllers/interfaces/IGameHUDView.h"

namespace Vellora {

class IGameModel;

/// What a booster's button has to show.
struct PropOffer {
    IGameHUDView::PropConfig config;
    int count = 0;  ///< While it is locked, the number that comes with it.
};

/// `isConfigured` hears whether the configuration knows the booster; it may be null.
PropOffer getPropOffer(const IGameModel& game, const std::string& name, bool* isConfigured = nullptr);

/// Everything that the main scene shows, as the models have it now.
IGameHUDView::Data makeHUDData(const IGameModel& game);

}  // namespace Vellora
