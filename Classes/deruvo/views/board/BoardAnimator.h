#pragma once

#include "deruvo/controllers/IBoardView.h"
#include "deruvo/views/board/BoardParts.h"

namespace Vellora {

/// Moves gems between cells and slots.
///
/// With a fly effect a copy of the gem flies; the gem itself waits, hidden, where it will lie. Without one the gem
/// slides there. The records say at once where a gem goes.
class BoardAnimator : public engine::Ref {
public:
    using Done = IBoardView::Done;

    explicit BoardAnimator(BoardParts& parts) : _parts(parts) {}

    void setOnFlyEffectRequest(IBoardView::FlyEffect request) { _onFlyEffectRequest = std::move(request); }
    /// Asked when a gem lands; one that may not be shown stays hidden. Without a query all are shown.
    void setCanShowNodeCallback(std::function<bool(engine::Node* gem)> query) { _canShowNode = std::move(query); }

    /// Brings a picked gem to the front, or puts it back in its place.
    void updateSelection(int index, bool selected);

    /// What lies at `to` makes room. Without a gem, `done` is called at once.
    void playMoveAnim(int from, int to, Done done, bool flies);
    /// One of the two may be empty. `done` comes after the later of both.
    void playSwapAnim(int a, int b, Done done, bool flies);
    /// Moves a gem to where the records already have it.
    void moveToPlace(engine::Node& node, int index, Done done, bool flies);

private:
    void _executeLocalMoveAnimation(engine::Node& node, int to, Done done);
    void _executeFlyAnimation(engine::Node& node, int to, engine::Vec2 start, float startScale, Done done, bool flies);
    void arrive(engine::Node& node, int to);

    BoardParts& _parts;
    IBoardView::FlyEffect _onFlyEffectRequest;
    std::function<bool(engine::Node*)> _canShowNode;
};

}  // namespace Vellora
