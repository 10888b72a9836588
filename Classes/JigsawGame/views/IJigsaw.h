#pragma once

#include "JigsawGame/model/BoardData.h"
#include "JigsawGame/model/JigsawItem.h"
#include "JigsawGame/views/Callback.h"
#include "engine/nodes/Node.h"

namespace ns_JigsawPlay {

/// The current picture on the map, and all that happens to it.
///
/// Whoever reports a piece always hears of an end: `JigsawAnimationCompleted`, or `RewardAnimationCompleted` once the
/// next picture stands. A step whose scene is missing ends at once; one whose scene is there takes as long as it likes.
class IJigsaw {
public:
    virtual ~IJigsaw() = default;

    /// Where a piece flies and a finished picture is shown.
    virtual void setShowNode(engine::Node* node) = 0;
    /// For the next `show`.
    virtual void setLevelRange(int start, int end) = 0;

    /// Draws a copy of the board with so many of its pieces: the first time at once, later along the diagonals.
    virtual void show(const BoardData& board, int progress, JigsawCellConfig* cells, int totalCellCount,
                      const JigsawItem& item, const std::string& date) = 0;
    /// The day that the picture shows when it is finished, in place of the one on which it was drawn.
    virtual void setDate(const std::string& date) = 0;
    /// Takes the board down, and ends what goes on there.
    virtual void removeUI() = 0;

    /// Lets the next piece fly in. One that still flies is in its place at once. A full picture takes none.
    virtual void onMsg_addJigsawCell(bool justCompleted, JigsawCellConfig* cells) = 0;
    /// Follows the last piece. Once that has landed, the picture lights up and is shown large.
    virtual void onMsg_jigsawFull(const std::string& fullImage) = 0;

    /// A piece that finishes no picture has landed.
    virtual void setCB_JigsawAnimationCompleted(Callback callback) = 0;
    /// A picture's last piece has set off.
    virtual void setCB_JigsawCompleted(Callback callback) = 0;
    /// The finished picture has gone into the icon: time to `show` the next one.
    virtual void setCB_animationComplete(Callback callback) = 0;
    /// The board of a later `show` has grown in.
    virtual void setCB_RewardAnimationCompleted(Callback callback) = 0;
    /// Never called.
    virtual void setCB_SwitchJigsaw(Callback callback) = 0;

    engine::WeakPtr<engine::Node> parentNode;  ///< The board stands around its middle.
    engine::WeakPtr<engine::Node> iconNode;    ///< Where a finished picture flies.
};

}  // namespace ns_JigsawPlay
