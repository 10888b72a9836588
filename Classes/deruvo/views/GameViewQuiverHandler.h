#pragma once

#include <functional>
#include <string>

#include "engine/nodes/Node.h"

namespace vornutils {
struct QuiverNotifyData;
}

namespace Vellora {

class GameView;

/// Acts on what the main scene reports: the edges of the room for the board, and wishes for a longer strip. Plays the
/// scene's side of a row that was bought.
class GameViewQuiverHandler : public engine::Ref {
public:
    /// Null without a view, which is not owned.
    static GameViewQuiverHandler* create(GameView* view) {
        return engine::create<GameViewQuiverHandler>(&GameViewQuiverHandler::init, view);
    }
    bool init(GameView* view) { return (_view = view) != nullptr; }
    ~GameViewQuiverHandler() override { cancelSlotUnlock(); }

    void setOnPropButtonClicked(std::function<void(const std::string& name)> callback) {
        _onPropButtonClicked = std::move(callback);
    }

    void handleNotify(const vornutils::QuiverNotifyData& data);

    /// `rows` is the number before the new one.
    void handleSlotUnlockAnim(int rows);
    void cancelSlotUnlock();

private:
    void _handleBindNodeNotify(const vornutils::QuiverNotifyData& data);
    static bool isUnlockRequest(const vornutils::QuiverNotifyData& data);

    GameView* _view = nullptr;
    std::function<void(const std::string&)> _onPropButtonClicked;
    engine::WeakPtr<engine::Node> _topEdge, _bottomEdge;
};

}  // namespace Vellora
