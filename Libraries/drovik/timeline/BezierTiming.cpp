#include "drovik/timeline/BezierTiming.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace drovik {
namespace {

/// Roots are cut to so many parts, which brings those just outside of 0 to 1 back in.
constexpr double Parts = 10000;

double cut(double root) {
    constexpr double Rounding = 1e-4;  // of a part, so that a curve comes to its very end
    return std::trunc(root * Parts + Rounding) / Parts;
}

bool isInside(double root) {
    return root >= 0 && root <= 1;
}

/// The first root unless a later one, inside the curve, is larger. Later ones also stand in for a first one outside.
double choose(double first, double second, double third) {
    if (!isInside(first)) {
        if (!isInside(second)) return third;
        return isInside(third) ? std::max(second, third) : second;
    }
    if (isInside(second)) first = std::max(first, second);
    return isInside(third) ? std::max(first, third) : first;
}

/// a u² + b u + c = 0
double solveQuadratic(double a, double b, double c) {
    if (std::abs(a) < 1 / Parts) return b == 0 ? 0 : -c / b;
    const double root = std::sqrt(std::max(b * b - 4 * a * c, 0.0));
    const double first = cut((-b + root) / (2 * a)), second = cut((-b - root) / (2 * a));
    return choose(first, second, second);
}

}  // namespace

float crt(float value) {
    return std::cbrt(value);
}

float cardano(float p1x, float p2x, float x) {
    const double pa = x, pb = double(x) - p1x, pc = double(x) - p2x, pd = double(x) - 1;
    const double cubic = -pa + 3 * pb - 3 * pc + pd;
    const double square = 3 * pa - 6 * pb + 3 * pc, line = -3 * pa + 3 * pb;
    if (std::abs(cubic) < 1 / Parts) return float(solveQuadratic(square, line, pa));

    // u³ + a u² + b u + c = 0, and without its square: v³ + p v + q = 0 with u = v - a/3.
    const double a = square / cubic, b = line / cubic, c = pa / cubic;
    const double p3 = (3 * b - a * a) / 9, q2 = (2 * a * a * a - 9 * a * b + 27 * c) / 54, a3 = a / 3;
    const double discriminant = q2 * q2 + p3 * p3 * p3;
    const bool hasThreeRoots = p3 < 0 && discriminant <= 1e-9 * q2 * q2;
    if (!hasThreeRoots) {
        const double root = std::sqrt(std::max(discriminant, 0.0));
        return float(std::cbrt(root - q2) - std::cbrt(root + q2) - a3);
    }
    const double radius = std::sqrt(-p3), angle = std::acos(std::clamp(-q2 / (radius * radius * radius), -1.0, 1.0));
    const auto root = [&](int turn) {
        return cut(2 * radius * std::cos((angle + turn * 2 * std::numbers::pi) / 3) - a3);
    };
    return float(choose(root(0), root(1), root(2)));
}

float bezierByTime(float p1x, float p1y, float p2x, float p2y, float x) {
    const float u = cardano(p1x, p2x, x);
    return u * (3 * (1 - u) * (p1y + (p2y - p1y) * u) + u * u);
}

EaseBezierByTimeAction* EaseBezierByTimeAction::create(engine::IntervalAction* inner) {
    return engine::create<EaseBezierByTimeAction>(&EaseBezierByTimeAction::initWithAction, inner);
}

void EaseBezierByTimeAction::setBezierParamer(float p1x, float p1y, float p2x, float p2y) {
    _p1x = p1x;
    _p1y = p1y;
    _p2x = p2x;
    _p2y = p2y;
}

engine::Action* EaseBezierByTimeAction::clone() const {
    auto* copy = create(dynamic_cast<engine::IntervalAction*>(getInnerAction()->clone()));
    if (copy) copy->setBezierParamer(_p1x, _p1y, _p2x, _p2y);
    return copy;
}

engine::Action* EaseBezierByTimeAction::reverse() const {
    auto* copy = create(dynamic_cast<engine::IntervalAction*>(getInnerAction()->reverse()));
    if (copy) copy->setBezierParamer(_p2y, _p2x, _p1y, _p1x);
    return copy;
}

void EaseBezierByTimeAction::update(float t) {
    getInnerAction()->update(bezierByTime(_p1x, _p1y, _p2x, _p2y, t));
}

}  // namespace drovik
