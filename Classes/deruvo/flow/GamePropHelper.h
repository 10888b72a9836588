#pragma once

#include <string>

namespace Vellora {

class IGameController;
class IGameHUDController;
class IGameModel;
class IGameView;

/// Between the boosters that the player has and the buttons that show them. Nothing happens without model or view.
class GamePropHelper {
public:
    static void initPropVisuals(IGameModel* game, IGameView* view);
    /// Boosters that the configuration doesn't know are left out.
    static void refreshPropButtons(IGameModel* game, IGameView* view);
    static void populateHUDData(IGameModel* game, IGameView* view, IGameHUDController* hud);

    /// Starts the booster, or asks for a video that brings one. `type` is the board's number for it; the cost plays no
    /// part.
    static void handlePropButtonAction(IGameModel* game, IGameController* controller, int type, const std::string& name,
                                       int cost);
};

}  // namespace Vellora
