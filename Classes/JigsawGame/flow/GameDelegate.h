#pragma once

namespace engine {
class Node;
}

namespace ns_JigsawPlay {

/// What the jigsaw asks of the map. Any node may be null; then the view that needs it isn't shown.
class GameDelegate {
public:
    /// Forgets all nodes.
    virtual void release() = 0;

    /// Holds the board.
    virtual engine::Node* getJigsawNode() = 0;
    /// Holds the album and a picture that is opened from it.
    virtual engine::Node* getShowNode() = 0;
    virtual engine::Node* getEffectNode() = 0;
    /// Holds a flying piece and a picture that has just been finished.
    virtual engine::Node* getJigsawShowNode() = 0;
    /// Holds the icon.
    virtual engine::Node* getActiveNode() = 0;

    virtual void gotoGameLevel() = 0;
    /// Locks and frees the icon of the other album, that of the finished levels.
    virtual void setRewardCollectionEntryInteractionEnabledForJigsawFlow(bool enabled) = 0;

protected:
    ~GameDelegate() = default;
};

}  // namespace ns_JigsawPlay
