#pragma once

#include <functional>
#include <string>

#include "engine/values/Ref.h"

namespace engine {
class Node;
}

namespace ns_JigsawPlay {

/// What the jigsaw asks the map, and tells it.
class GameDelegate {
public:
    virtual void release() = 0;
    virtual engine::Node* getJigsawNode() = 0;
    virtual engine::Node* getShowNode() = 0;
    virtual engine::Node* getEffectNode() = 0;
    virtual engine::Node* getJigsawShowNode() = 0;
    virtual engine::Node* getActiveNode() = 0;
    virtual void gotoGameLevel() = 0;
    virtual void setRewardCollectionEntryInteractionEnabledForJigsawFlow(bool enabled) = 0;

protected:
    ~GameDelegate() = default;
};

/// A picture that grows by a piece for each won level. None stands for a game without it.
class GameDirector : public engine::Ref {
public:
    static GameDirector* create() { return nullptr; }

    /// The delegate isn't owned.
    void init(GameDelegate* delegate, const std::string& configFile) {}
    void launch() {}
    void draw() {}
    void showJigsawAlbum() {}
    void onMsg_NewJigsawPiece() {}
    void onMsg_NewJigsawPieceAnimation() {}
    void preInitAlbumPools(int a, int b) {}

    void setCB_JigsawCompleted(std::function<void()> callback) {}
    void setCB_RewardAnimationCompleted(std::function<void()> callback) {}
    void setCB_JigsawAnimationCompleted(std::function<void()> callback) {}
};

}  // namespace ns_JigsawPlay
