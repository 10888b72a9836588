/*
 * Combines an eased Bezier flight with a change of scale that runs beside it.
 */
#include "ActivityLib/Rewards/Subsidence.h"

#include "engine/actions/Changes.h"
#include "engine/actions/Composites.h"

namespace actlib {

using namespace engine;

IntervalAction* Subsidence::between(Vec2 from, Vec2 to) const {
    const BezierConfig way =
        from == to ? BezierConfig{to, 2, {to, to}} : vornutils::calBezierConfig(from, to, "Subsidence", shape);
    return Spawn::create(Ease::create(BezierTo::create(seconds, way), easing, rate),
                         ScaleTo::create(scaleSeconds > 0 ? scaleSeconds : seconds, scale));
}

}  // namespace actlib
