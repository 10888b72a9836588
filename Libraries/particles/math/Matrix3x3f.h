#pragma once

#include "engine/values/Geometry.h"

/// A turn, perhaps with a scale. `matrix[c]` is a column. Angles are radians.
struct Matrix3x3f : glm::mat3 {
    using Vec3 = engine::Vec3;

    Matrix3x3f(const glm::mat3& matrix = glm::mat3(1)) : glm::mat3(matrix) {}
    /// Its upper left corner.
    Matrix3x3f(const engine::Mat4& matrix) : glm::mat3(matrix) {}

    void SetIdentity() { *this = glm::mat3(1); }
    void SetZero() { *this = glm::mat3(0); }
    void SetOrthoNormalBasis(const Vec3& x, const Vec3& y, const Vec3& z) { *this = glm::mat3(x, y, z); }
    void SetOrthoNormalBasisInverse(const Vec3& x, const Vec3& y, const Vec3& z);
    void SetScale(const Vec3& scale);
    /// The axis and both directions have the length 1.
    void SetAxisAngle(const Vec3& axis, float angle);
    void SetFromToRotation(const Vec3& from, const Vec3& to);

    /// No matrix is taken for the identity, so no caller skips its work.
    bool IsIdentity(float /*threshold*/) const { return false; }
    float GetDeterminant() const { return glm::determinant(Plain()); }

    void Scale(const Vec3& scale);
    void Transpose() { *this = glm::transpose(Plain()); }
    /// False, and all 0, when there is no inverse.
    bool Invert();
    bool InvertTranspose();
    Matrix3x3f& operator*=(float factor) { return *this = Plain() * factor; }
    Matrix3x3f& operator*=(const Matrix3x3f& other) { return *this = Plain() * other.Plain(); }

    const glm::mat3& Plain() const { return *this; }
};

void QuaternionToMatrix(const engine::Quaternion& turn, Matrix3x3f& matrix);

/// Turns about z, then x, then y.
void EulerToMatrix(const engine::Vec3& angles, Matrix3x3f& matrix);
/// From 0 to a whole turn. False when x is a quarter turn: z is 0 then, and y stands for both.
bool MatrixToEuler(const Matrix3x3f& matrix, engine::Vec3& angles);

/// Turns z to `view`. False when the two directions don't say how.
bool LookRotationToMatrix(const engine::Vec3& view, const engine::Vec3& up, Matrix3x3f& matrix);

// The same turns as `SetFromToRotation`, by rows, and `SetAxisAngle`, by columns.
void fromToRotation(const float from[3], const float to[3], float rows[3][3]);
void GetRotMatrixNormVec(float columns[9], const float axis[3], float angle);

/// Makes each column upright on those before it, and of length 1.
void OrthoNormalize(Matrix3x3f& matrix);

inline void converterMatrix(engine::Mat4& wide, const Matrix3x3f& matrix) {
    wide = engine::Mat4(matrix.Plain());
}
