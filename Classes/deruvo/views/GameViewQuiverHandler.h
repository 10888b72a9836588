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
class GameViewQuiverHandler {
public:
    explicit GameViewQuiverHandler(GameView& view) : _view(view) {}
    ~GameViewQuiverHandler() { cancelSlotUnlock(); }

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

    GameView& _view;
    std::function<void(const std::string&)> _onPropButtonClicked;
    engine::WeakPtr<engine::Node> _topEdge, _bottomEdge;
};

}  // namespace Vellora
