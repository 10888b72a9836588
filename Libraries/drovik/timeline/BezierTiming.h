#pragma once

#include "engine/actions/Ease.h"

/// Timing by a curve from (0, 0) to (1, 1) with two control points: time runs to the right, progress upwards.
namespace drovik {

/// The cube root, also below 0.
float crt(float value);
/// Where on the curve the time is `x`: 0 at its start, 1 at its end.
float cardano(float p1x, float p2x, float x);
/// The progress at the time `x`.
float bezierByTime(float p1x, float p1y, float p2x, float p2y, float x);

/// Bezier timing beside the other easings, for code that eases without an action.
namespace tweenfunc {
using drovik::bezierByTime;
using drovik::cardano;
using drovik::crt;
inline float max(float a, float b) {
    return a > b ? a : b;
}
}  // namespace tweenfunc

class EaseBezierByTimeAction : public engine::EaseAction {
public:
    static EaseBezierByTimeAction* create(engine::IntervalAction* inner);
    virtual void setBezierParamer(float p1x, float p1y, float p2x, float p2y);

    engine::Action* clone() const override;
    engine::Action* reverse() const override;
    void update(float t) override;

private:
    float _p1x = 0, _p1y = 0, _p2x = 0, _p2y = 0;
};

}  // namespace drovik
