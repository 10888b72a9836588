// How the way from one keyframe to the next is eased.
#include "base/Log.h"
#include "drovik/actions/PropertyActions.h"
#include "drovik/timeline/BezierTiming.h"
#include "drovik/timeline/VORNAnimationManager.h"
#include "engine/actions/Composites.h"
#include "engine/actions/Ease.h"

namespace drovik {
namespace {

/// The numbers of scene files. Between `FirstUsual` and `Curve` they follow the engine's easings.
enum EasingType { Instant = 0, Linear = 1, FirstUsual = 2, Curve = 35 };
static_assert(int(engine::Curve::QuinticInOut) + FirstUsual + 1 == Curve);

}  // namespace

engine::IntervalAction* VORNAnimationManager::getEaseAction(engine::IntervalAction* action,
                                                            VORNKeyframe::EasingType type,
                                                            const VORNKeyframe::EasingOptions& options) {
    if (type == Linear || dynamic_cast<engine::Sequence*>(action)) return action;
    if (type == Instant) return VORNEaseInstant::create(action);
    if (type == Curve) {
        auto* eased = EaseBezierByTimeAction::create(action);
        if (eased) eased->setBezierParamer(options[0], options[1], options[2], options[3]);
        return eased;
    }
    if (type >= FirstUsual && type < Curve)
        return engine::Ease::create(action, engine::Curve(type - FirstUsual), options[0]);
    base::log::warning("scene", "VORNReader: Unknown easing type %d", type);
    return action;
}

}  // namespace drovik
