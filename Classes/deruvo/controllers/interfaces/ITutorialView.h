#pragma once

#include <functional>

namespace engine {
class Node;
}

namespace Vellora {

class IBoardView;
struct TutorialStepConfig;

/// Covers the game, shows where to tap, and lets only those taps through.
class ITutorialView {
public:
    using Callback = std::function<void()>;

    virtual ~ITutorialView() = default;

    virtual void showMask() = 0;
    virtual void removeMask() = 0;

    /// What may be touched from now on.
    virtual void applyTutorialGuide(const TutorialStepConfig& step) = 0;
    /// Shows a step, from 1.
    virtual void updateStep(int step) = 0;
    virtual void playDismissAnimation() = 0;
    /// Comes once the guide has left, never inside the call that sent it away when it has an animation.
    virtual void setOnDismissComplete(Callback callback) = 0;
    /// For guides that end by themselves; none does.
    virtual void setOnStepAdvanced(Callback callback) = 0;

    /// Whether a touch went through since the guide was shown. Asking forgets it.
    virtual bool consumeGuideHitToken() = 0;
    /// While locked, no touch goes through.
    virtual void setTouchLocked(bool locked) = 0;
    virtual void scheduleUnlock(float delay, Callback done) = 0;
    virtual void cancelScheduledUnlock() = 0;
    /// Kept for who asks; the mask alone decides.
    virtual void setTouchInterceptEnabled(bool enabled) = 0;
    virtual bool isTouchInterceptEnabled() const = 0;

    virtual void setBoardView(IBoardView* view) = 0;
    /// The strip lies below this node, when there is no board to tell.
    virtual void setGameAreaBottomEdgeNode(engine::Node* node) = 0;
};

}  // namespace Vellora
