#include "particles/curves/PolynomialCurve.h"

namespace PXS {

namespace {

int quadraticRoots(float* roots, float a, float b, float c) {
    const float discriminant = b * b - 4 * a * c;
    if (discriminant < 0) return 0;
    roots[0] = (std::sqrt(discriminant) - b) / (2 * a);
    roots[1] = (-std::sqrt(discriminant) - b) / (2 * a);
    return 2;
}

/// Of x³ + b x² + c x + d.
double oneCubicRoot(double b, double c, double d) {
    const double f = b / 3, g = c / 3 - f * f, q = f * f * f - f * c / 2 + d / 2, discriminant = q * q + g * g * g;
    if (discriminant < 0) {
        const double h = std::sqrt(-g * g * g), k = std::cbrt(h);
        return (k - g / k) * std::cos(std::acos(-q / h) / 3) - f;
    }
    const double k = std::cbrt(std::sqrt(discriminant) - q);
    return (k == 0 ? std::cbrt(-2 * q) : k - g / k) - f;
}

}  // namespace

int CubicPolynomialRootsGeneric(float roots[3], double a, double b, double c, double d) {
    if (std::abs(a) >= 1e-4f) {
        const double root = oneCubicRoot(b / a, c / a, d / a);
        roots[0] = float(root);
        return 1 + quadraticRoots(roots + 1, float(a), float(a * root + b), float((a * root + b) * root + c));
    }
    if (std::abs(b) >= 1e-5f) return quadraticRoots(roots, float(b), float(c), float(d));
    if (std::abs(c) <= 1e-5f) return 0;
    roots[0] = float(-d / c);
    return 1;
}

}  // namespace PXS
