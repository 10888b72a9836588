#include "ActivityLib/Rewards/Flights.h"

#include "engine/actions/Changes.h"
#include "engine/actions/Ease.h"

namespace actlib {

using namespace engine;

float flightSeconds(Vec2 from, Vec2 to, float pace) {
    return from.distance(to) / 100 * pace;
}

IntervalAction* pullBackFlight(Vec2 from, Vec2 to, float pace) {
    const Vec2 behind = from + (from - to).normalized() * 80;
    return Ease::create(BezierTo::create(flightSeconds(from, to, pace), {to, 2, {behind, behind}}), Curve::RateIn,
                        1.8f);
}

}  // namespace actlib
