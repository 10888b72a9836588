/*
 * Hands the jigsaw plain pointers to nodes of the map, put in by the setters and read back through
 * the `GameDelegate` interface. `GameDirector::placeViews` reads them once, during `init`, so they
 * must be set before that; a node set later reaches no view until the next `init`.
 */
#pragma once

#include "JigsawGame/flow/GameDelegate.h"

/// Lends the jigsaw its places on the map.
class JigsawGameDelegateImpl final : public ns_JigsawPlay::GameDelegate {
public:
    static JigsawGameDelegateImpl* getInstance();
    static void destoryInstance();

    /// Forgets all nodes.
    void release() override;
    engine::Node* getJigsawNode() override { return _jigsawNode; }
    engine::Node* getShowNode() override { return _showNode; }
    engine::Node* getEffectNode() override { return _effectNode; }
    engine::Node* getJigsawShowNode() override { return _jigsawShowNode; }
    engine::Node* getActiveNode() override { return _activeNode; }
    void gotoGameLevel() override {}
    void setRewardCollectionEntryInteractionEnabledForJigsawFlow(bool enabled) override;

    void setJigsawNode(engine::Node* node) { _jigsawNode = node; }
    void setShowNode(engine::Node* node) { _showNode = node; }
    void setEffectNode(engine::Node* node) { _effectNode = node; }
    void setJigsawShowNode(engine::Node* node) { _jigsawShowNode = node; }
    void setActiveNode(engine::Node* node) { _activeNode = node; }

private:
    static inline JigsawGameDelegateImpl* _instance = nullptr;

    // None is owned or kept alive here. Whoever removes the nodes has to call `release` or set new
    // ones, or the pointers dangle.
    engine::Node* _showNode = nullptr;
    engine::Node* _jigsawNode = nullptr;
    engine::Node* _jigsawShowNode = nullptr;
    engine::Node* _effectNode = nullptr;
    engine::Node* _activeNode = nullptr;
};
