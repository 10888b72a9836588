#pragma once

#include <map>
#include <optional>
#include <string>

#include "deruvo/views/board/BoardLayoutHelper.h"
#include "engine/nodes/Node.h"

namespace Vellora {

/// A gem as the board shows it.
struct BoardGem {
    engine::RefPtr<engine::Node> node;  ///< Its tag is the gem's colour.
    std::string picture;                ///< What a copy of it shows in flight; may be empty.

    struct Rest {
        float scale = 1;
        engine::Vec2 position;
    };
    std::optional<Rest> lifted;  ///< While it is lifted: where it came from.
};

/// What the board view shares with its helpers: where cells and slots lie, and the gems on them.
///
/// Slots count on from the last cell, as in the board model. Scene nodes may go at any time.
struct BoardParts {
    static constexpr float GemSize = 75;  ///< On a cell, in units of the grid root.
    static constexpr float UsualSlotSize = 58;

    BoardLayout layout;
    std::map<int, BoardGem> gems;  ///< By cell or slot.

    engine::Node* board = nullptr;  ///< The board view itself, which owns this.
    engine::RefPtr<engine::Node> gridRoot;
    engine::WeakPtr<engine::Node> bufferContainer;
    std::map<int, engine::WeakPtr<engine::Node>> slotAnchors;  ///< By slot. A gem lies in the middle of its anchor.
    float slotSize = 0;
    engine::WeakPtr<engine::Node> topEdge, bottomEdge;  ///< Marks at what covers the board above and below.

    /// The part of the window in which the board is seen. Without a mark it reaches to the window's border.
    engine::Rect getFieldInSight() const;
    /// Whether the middle of a cell can be seen.
    bool isCellInSight(int cell) const;

    bool isSlot(int index) const { return index >= layout.getCellCount(); }
    /// Null when none lies there.
    engine::Node* getGemNode(int index) const;
    engine::Node* getAnchor(int index) const;

    /// The node that gems of this cell or slot are children of. Null before the board is shown.
    engine::Node* getHome(int index) const;
    /// Where a gem rests, in the space of its home. Slots without an anchor lie in rows of six below the grid.
    engine::Vec2 getCalculatedPosition(int index) const;
    /// That of the slot's anchor, or `slotSize` when it has no size.
    float getSlotSide(int index) const;
    /// How large a node is drawn there. One without a size counts as a gem in a slot, and on a cell keeps a sane scale.
    float calculateTargetScale(const engine::Node& node, int index) const;

    /// Hangs a node under its home without moving it on the screen.
    void handleReparenting(engine::Node& node, int index) const;
    void putToRest(engine::Node& node, int index) const;

    /// Knows a gem under another index. A gem that lies there already is taken off the board.
    void rekey(int from, int to);
    void remove(int index);
};

/// What the helpers' `create` answer: a new one, autoreleased; null when its `init` fails.
template <class Helper, class Parts>
Helper* createBoardHelper(Parts& parts) {
    auto* helper = new Helper(parts);
    helper->autorelease();
    return helper->init() ? helper : nullptr;
}

/// Moves a node under another parent. It stays where it is on the screen.
void changeParent(engine::Node& node, engine::Node& parent, int localZ);

}  // namespace Vellora
