/*
 * Lets a test play the jigsaw's director without the game around it. The constructor starts the
 * behaviour trees and hangs three nodes into the running scene, so a scene must run by then.
 * `launch` makes the director and hands it this object as its delegate, and `win` sends it a new
 * piece. What follows comes back through callbacks that add to `reports`, which `isFreed` reads.
 */
#pragma once

#include <memory>
#include <string>

#include "JigsawGame/flow/GameDirector.h"
#include "JigsawGame/model/JigsawStore.h"
#include "drovik/script/BTManger.h"
#include "drovik/script/quiverBtLoader.h"
#include "engine/nodes/Scene.h"
#include "engine/stage/Director.h"

namespace tests {

/// Stands in for the shell around the jigsaw: lends it nodes of the running scene, where the map has them, and notes
/// what it reports.
class JigsawMap : public ns_JigsawPlay::GameDelegate {
public:
    JigsawMap() {
        behaviac::quiverBtLoader::addMetaToVornLader();
        BTManger::getInstance()->startGame();
        engine::Director::get().getRunningScene()->addChild(root);
        board->setPosition(540, 1330);
        icon->setPosition(110, 230);
        root->addChild(board);
        root->addChild(icon);
    }

    /// For a player who has so many pieces of this picture. Nothing is drawn yet.
    void launch(int picture = 0, int pieces = 0) {
        director.reset(ns_JigsawPlay::GameDirector::create());
        // Saved before `init` and `launch`, so that the director starts from this progress. A
        // second `launch` replaces the director, but `reports` goes on growing.
        ns_JigsawPlay::JigsawStore().saveJigsawProgress({picture, pieces}, {});
        director->setCB_JigsawAnimationCompleted([this] { reports += "landed, "; });
        director->setCB_JigsawCompleted([this] { reports += "last piece, "; });
        director->setCB_RewardAnimationCompleted([this] { reports += "next picture, "; });
        director->init(this, "JigsawConfig_默认.json");
        director->launch();
    }

    void win() {
        director->onMsg_NewJigsawPiece();
        director->onMsg_NewJigsawPieceAnimation();
    }

    // Only the latest report counts: after "landed, last piece, " the map isn't free, and "next
    // picture, " frees it. The endings must match the texts in `launch`, comma and space included.
    bool isFreed() const { return reports.ends_with("landed, ") || reports.ends_with("next picture, "); }

    engine::Node* const root = engine::Node::create();
    // Not const, unlike `root`: a test may put another node here, and the getters below hand out
    // the current one.
    engine::Node* board = engine::Node::create();
    engine::Node* icon = engine::Node::create();
    std::unique_ptr<ns_JigsawPlay::GameDirector> director;
    std::string reports;

private:
    // Nothing to do, as the test owns this object.
    void release() override {}
    engine::Node* getJigsawNode() override { return board; }
    engine::Node* getShowNode() override { return root; }
    engine::Node* getEffectNode() override { return nullptr; }
    engine::Node* getJigsawShowNode() override { return root; }
    engine::Node* getActiveNode() override { return icon; }
    void gotoGameLevel() override {}
    void setRewardCollectionEntryInteractionEnabledForJigsawFlow(bool) override {}
};

}  // namespace tests
