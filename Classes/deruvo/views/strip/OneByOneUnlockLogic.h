#pragma once

#include "deruvo/views/strip/StripGrowth.h"

namespace Vellora {

/// Cells open in place, with a pause between them.
class OneByOneUnlockLogic : public StripGrowth {
public:
    explicit OneByOneUnlockLogic(UnlockHandlerManager& manager) : StripGrowth(manager, "obo_") {}

    void unlock(int count) override {
        accept(count, [](int) { return engine::Vec2(); });
    }
    /// Moves go on while cells open, but not while a row comes in.
    bool isFlying() const override { return _state == State::Sliding; }

private:
    void openNext() override {
        const int cell = _queue.front().cell;
        _queue.pop_front();
        _triggerPendingRowUnlockAnim(cell % SlotsPerRow + 1);
        reportVisuallyUnlocked();
        if (cell % SlotsPerRow == SlotsPerRow - 1 && _manager.hasNextRow()) return slideNextRow();
        markNextCell();
        runLater("unlock_next_cell", 0.8f, [this] { proceed(); });
    }

    int getNeededRow() const override { return rowOf(_queue.front().cell); }
};

}  // namespace Vellora
