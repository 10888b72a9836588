#pragma once

#include <string>

#include "deruvo/controllers/interfaces/IGameHUDView.h"

namespace Vellora {

class GameHUDView;

/// How the main scene's parts find their place in the HUD view, and what they are told first.
struct GameHUDHelpers {
    /// A node plays a part, such as "游戏区域". Unknown parts are kept all the same.
    static void handleNodeBinding(GameHUDView& view, const std::string& part, engine::Node* node);
    static void handleSubQuiverBinding(GameHUDView& view, const std::string& name, drovik::QuiverVornManager* scene);
    static void updatePropState(drovik::QuiverVornManager* button, const IGameHUDView::PropConfig& config,
                                PropState state);
    /// The node itself, or the first below it, each before its children. Null when none has the tag.
    static engine::Node* findNodeByTagRecursive(engine::Node* node, int tag);
};

}  // namespace Vellora
