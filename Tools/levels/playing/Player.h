#pragma once

namespace Vellora {
class BoardModel;
}

namespace levels {

/// The index that a patient player taps next: a gem, the cell that it belongs to, or a slot of the strip. -1 when
/// nothing helps any more.
///
/// Gems go home where they can; else the largest group that fits goes into the strip. The answer depends on the board
/// alone, on its selection too, so after each tap just ask again.
int nextTap(const Vellora::BoardModel& board);

}  // namespace levels
