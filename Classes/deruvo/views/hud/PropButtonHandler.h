#pragma once

#include <functional>
#include <map>

#include "engine/nodes/Node.h"

namespace drovik {
class QuiverVornManager;
struct UpdateSubQuiverVarsNotifyData;
}  // namespace drovik
namespace vornutils {
struct QuiverNotifyData;
}

namespace Vellora {

class IBoardView;

/// The three booster buttons of the main scene, by type: 1 magic wand, 2 broom, 3 magnet.
class PropButtonHandler : public engine::Ref {
public:
    static PropButtonHandler* create() { return engine::create<PropButtonHandler>(); }
    virtual bool init() { return true; }

    /// The layer on which effects are shown. Not owned.
    void setPropUsageNode(engine::Node* node) { _propUsageNode = node; }
    void setBoardView(IBoardView* view) { _boardInterface = view; }
    void setOnItemClick(std::function<void(int type)> callback) { _onItemClick = std::move(callback); }

    /// A button's scene is there. It shows what its booster was given before.
    void handleSubQuiverInit(const drovik::UpdateSubQuiverVarsNotifyData& data);
    /// Whether that was a click on one of the buttons.
    bool handleQuiverNotify(const vornutils::QuiverNotifyData& data);

    void updatePropVisuals(int type, int count, bool isUnlocked, int unlockLevel, int price);
    /// Moves the button, and gives the player a magic wand for type 1.
    void showPropUsageEffect(int type);

private:
    struct PropVisualState {
        int count = 0;
        bool isUnlocked = false;
        int unlockLevel = 0;
        int price = 0;
    };

    void showVisuals(int type);
    void showWand();

    engine::WeakPtr<engine::Node> _propUsageNode;
    IBoardView* _boardInterface = nullptr;
    std::function<void(int)> _onItemClick;
    std::map<int, engine::WeakPtr<drovik::QuiverVornManager>> _scenes;
    std::map<int, PropVisualState> _propStates;
};

}  // namespace Vellora
