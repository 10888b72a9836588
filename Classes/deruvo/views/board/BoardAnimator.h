#pragma once

#include "deruvo/controllers/interfaces/IBoardView.h"
#include "deruvo/views/board/BoardParts.h"

namespace Vellora {

/// Moves gems between cells and slots.
///
/// With a fly effect a copy of the gem flies; the gem itself waits, hidden, where it will lie. Without one the gem
/// slides there. The records say at once where a gem goes.
class BoardAnimator : public engine::Ref {
public:
    using Done = IBoardView::Done;

    static BoardAnimator* create(BoardParts& parts) { return createBoardHelper<BoardAnimator>(parts); }
    explicit BoardAnimator(BoardParts& parts) : _parts(parts) {}
    bool init() { return _parts.board; }

    void setOnFlyEffectRequest(IBoardView::FlyEffect request) { _onFlyEffectRequest = std::move(request); }
    /// Asked when a gem lands; one that may not be shown stays hidden. Without a query all are shown.
    void setCanShowNodeCallback(std::function<bool(engine::Node* gem)> query) { _canShowNode = std::move(query); }

    /// Brings a picked gem to the front, or puts it back in its place.
    void updateSelection(int index, bool selected);

    /// What lies at `to` makes room. Without a gem, `done` is called at once.
    /// A node that is given takes the place of the gem at `from`, and moves; with `keepMapping` the records have it at
    /// `to` already.
    void playMoveAnim(int from, int to, Done done, bool flies, engine::Node* node = nullptr, bool keepMapping = false);
    /// One of the two may be empty. `done` comes after the later of both.
    void playSwapAnim(int a, int b, Done done, bool flies);

    // ---- Where and how a gem rests; see `BoardParts`

    engine::Vec2 getCalculatedPosition(int index) const { return _parts.getCalculatedPosition(index); }
    float calculateTargetScale(const engine::Node& node, int index) const {
        return _parts.calculateTargetScale(node, index);
    }
    void handleReparenting(engine::Node& node, int index) const { _parts.handleReparenting(node, index); }

private:
    void moveToPlace(engine::Node& node, int index, Done done, bool flies);
    void _executeLocalMoveAnimation(engine::Node& node, int to, Done done);
    void _executeFlyAnimation(engine::Node& node, int to, engine::Vec2 start, float startScale, Done done, bool flies);
    void arrive(engine::Node& node, int to);

    BoardParts& _parts;
    IBoardView::FlyEffect _onFlyEffectRequest;
    std::function<bool(engine::Node*)> _canShowNode;
};

}  // namespace Vellora
