/*
 * Declares the tutorial's mask, which filters touches by a guide, a lock and the state of the
 * pause popup. A controller shows the mask, applies a guide for each step, and polls the hit token
 * to learn whether the player touched the right place.
 */
#pragma once

#include "deruvo/controllers/interfaces/ITutorialView.h"
#include "deruvo/controllers/screens/TutorialConfig.h"
#include "deruvo/views/SceneScripts.h"
#include "engine/events/Listeners.h"

namespace Vellora {

/// The mask hears every touch before the game does. Until its scene has named the area of the guide, all go through;
/// so they do while the pause popup is open.
class TutorialView : public ITutorialView {
public:
    /// Not owned.
    explicit TutorialView(engine::Node* parent) : _parentNode(parent) {}
    // The listener and the scheduled jobs capture `this`, so they must not outlive it.
    ~TutorialView() override { _cleanupMaskAndListener(); }

    void showMask() override;
    void removeMask() override;
    void applyTutorialGuide(const TutorialStepConfig& step) override;
    void updateStep(int step) override;
    void playDismissAnimation() override;
    void setOnDismissComplete(Callback callback) override { _onDismissComplete = std::move(callback); }
    void setOnStepAdvanced(Callback callback) override { _onStepAdvanced = std::move(callback); }
    // Reading takes the token away, so one hit is answered with true only once.
    bool consumeGuideHitToken() override { return std::exchange(_guideHitToken, false); }
    // While locked, the mask swallows even touches on the guide, except when the pause popup is
    // open.
    void setTouchLocked(bool locked) override { _touchLocked = locked; }
    void scheduleUnlock(float delay, Callback done) override;
    void cancelScheduledUnlock() override;
    void setTouchInterceptEnabled(bool enabled) override { _touchInterceptEnabled = enabled; }
    bool isTouchInterceptEnabled() const override { return _touchInterceptEnabled; }
    void setBoardView(IBoardView* view) override { _boardView = view; }
    void setGameAreaBottomEdgeNode(engine::Node* node) override { _gameAreaBottomEdgeNode = node; }

private:
    void _cleanupMaskAndListener();
    void _setupTouchBlock();
    void _onMaskNotify(const vornutils::QuiverNotifyData& data);
    void reportDismissed();
    /// Whether the touch is kept from the game.
    bool blocks(engine::Vec2 place);
    // Whether the things that this kind of guide is measured against are there.
    bool canTestGuide() const;
    bool _isTouchInClickArea(engine::Vec2 place) const;
    bool _isTouchInsideClickAreaNode(engine::Vec2 place) const;
    bool _hitTestBoardGrid(engine::Vec2 place) const;
    bool _hitTestSlotStrip(engine::Vec2 place) const;
    bool _isPausePopupActive() const;
    // A node that has been taken out of its parent no longer marks a place on screen.
    bool hasBottomEdge() const { return _gameAreaBottomEdgeNode && _gameAreaBottomEdgeNode->getParent(); }

    engine::Node* _parentNode;
    ScenePopup _mask;
    engine::RefPtr<engine::TouchListener> _touchListener;
    // Held weakly, since closing the mask ends the scene that it belongs to.
    engine::WeakPtr<engine::Node> _clickAreaNode;  ///< In the mask's scene.
    engine::WeakPtr<engine::Node> _gameAreaBottomEdgeNode;
    // A plain pointer that does not notice when the view goes: the view must outlive this object
    // or be set to null first.
    IBoardView* _boardView = nullptr;
    TutorialStepConfig _guide;
    bool _touchLocked = false;
    bool _touchInterceptEnabled = true;
    // Set by blocks when a touch hits the guide.
    bool _guideHitToken = false;
    Callback _onStepAdvanced, _onDismissComplete;
};

}  // namespace Vellora
