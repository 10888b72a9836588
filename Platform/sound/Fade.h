#pragma once

#include <cstdint>

namespace sound {

/// How a value gets from one level to another. The numbers are stored and passed on by callers.
enum class Curve : uint8_t {
    LogarithmicSteep,
    Sine,
    Logarithmic,
    InvertedS,
    Linear,
    S,
    Exponential,
    ReciprocalSine,
    ExponentialSteep,
    Constant,
};

/// How far a fade has come, from 0 to 1, when the part `t` of its time has passed.
float shape(Curve curve, float t);

/// A level that moves to another one over time.
class Fade {
public:
    explicit Fade(float level = 1) : _from(level), _to(level) {}

    void to(float level, float seconds, Curve curve = Curve::Linear);
    void advance(float seconds);

    float level() const;
    float target() const { return _to; }
    bool isMoving() const { return _passed < _length; }

private:
    float _from, _to;
    float _passed = 0, _length = 0;
    Curve _curve = Curve::Linear;
};

}  // namespace sound
