#include "particles/math/Matrix3x3f.h"

#include <algorithm>

#include <glm/gtc/matrix_transform.hpp>
#include <glm/gtc/type_ptr.hpp>

using engine::Mat4, engine::Vec3;

namespace {

constexpr float WholeTurn = 6.2831855f;

float withinOneTurn(float angle) {
    return angle < -0.0001f ? angle + WholeTurn : angle > 6.2830853f ? angle - WholeTurn : angle;
}

Vec3 anyUpright(const Vec3& on) {
    return glm::normalize(on.y * on.y + on.z * on.z < 1e-6f ? Vec3(-on.z, 0, on.x) : Vec3(0, on.z, -on.y));
}

Vec3 normalizedOr(const Vec3& vector, const Vec3& otherwise) {
    return glm::length(vector) > 1e-5f ? glm::normalize(vector) : otherwise;
}

}  // namespace

void Matrix3x3f::SetOrthoNormalBasisInverse(const Vec3& x, const Vec3& y, const Vec3& z) {
    SetOrthoNormalBasis(x, y, z);
    Transpose();
}

void Matrix3x3f::SetScale(const Vec3& scale) {
    SetIdentity();
    Scale(scale);
}

void Matrix3x3f::SetAxisAngle(const Vec3& axis, float angle) {
    *this = glm::rotate(Mat4(1), angle, axis);
}

void Matrix3x3f::SetFromToRotation(const Vec3& from, const Vec3& to) {
    const auto squared = [](const Vec3& v) { return glm::outerProduct(v, v); };
    const float cosine = glm::dot(from, to);
    if (cosine > 0.999999f) {
        SetIdentity();
    } else if (cosine < -0.999999f) {
        const Vec3 upright = anyUpright(from);
        *this = squared(glm::cross(upright, from)) - squared(from) - squared(upright);
    } else {
        const Vec3 v = glm::cross(from, to);
        const glm::mat3 crossed(0, v.z, -v.y, -v.z, 0, v.x, v.y, -v.x, 0);
        *this = glm::mat3(cosine) + squared(v) * ((1 - cosine) / glm::dot(v, v)) + crossed;
    }
}

void Matrix3x3f::Scale(const Vec3& scale) {
    for (int column = 0; column < 3; ++column) (*this)[column] *= scale[column];
}

bool Matrix3x3f::Invert() {
    const bool possible = std::abs(GetDeterminant()) > 1e-5f;
    *this = possible ? glm::inverse(Plain()) : glm::mat3(0);
    return possible;
}

bool Matrix3x3f::InvertTranspose() {
    const bool possible = Invert();
    Transpose();
    return possible;
}

void QuaternionToMatrix(const engine::Quaternion& turn, Matrix3x3f& matrix) {
    matrix = glm::mat3_cast(turn);
}

void EulerToMatrix(const Vec3& angles, Matrix3x3f& matrix) {
    matrix = glm::mat3_cast(glm::angleAxis(angles.y, Vec3(0, 1, 0)) * glm::angleAxis(angles.x, Vec3(1, 0, 0)) *
                            glm::angleAxis(angles.z, Vec3(0, 0, 1)));
}

bool MatrixToEuler(const Matrix3x3f& m, Vec3& angles) {
    const float sine = -m[2].y;
    if (std::abs(sine) < 0.999f) {
        angles = {withinOneTurn(std::asin(sine)), withinOneTurn(std::atan2(m[2].x, m[2].z)),
                  withinOneTurn(std::atan2(m[0].y, m[1].y))};
        return true;
    }
    angles = {sine > 0 ? 1.5707964f : 4.712389f, withinOneTurn(std::atan2(sine > 0 ? m[1].x : -m[1].x, m[0].x)), 0};
    return false;
}

bool LookRotationToMatrix(const Vec3& view, const Vec3& up, Matrix3x3f& matrix) {
    const Vec3 z = normalizedOr(view, Vec3(0)), x = normalizedOr(glm::cross(up, z), Vec3(0)), y = glm::cross(z, x);
    if (x == Vec3(0)) {
        matrix.SetIdentity();
        return false;
    }
    if (!(std::abs(glm::dot(y, y) - 1) < 1e-6f)) return false;
    matrix.SetOrthoNormalBasis(x, y, z);
    return true;
}

void fromToRotation(const float from[3], const float to[3], float rows[3][3]) {
    Matrix3x3f matrix;
    matrix.SetFromToRotation(glm::make_vec3(from), glm::make_vec3(to));
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) rows[row][column] = matrix[column][row];
}

void GetRotMatrixNormVec(float columns[9], const float axis[3], float angle) {
    Matrix3x3f matrix;
    matrix.SetAxisAngle(glm::make_vec3(axis), angle);
    std::copy_n(glm::value_ptr(matrix.Plain()), 9, columns);
}

void OrthoNormalize(Matrix3x3f& m) {
    m[0] = normalizedOr(m[0], {1, 0, 0});
    m[1] = normalizedOr(m[1] - m[0] * glm::dot(m[0], m[1]), anyUpright(m[0]));
    m[2] = normalizedOr(m[2] - m[0] * glm::dot(m[0], m[2]) - m[1] * glm::dot(m[1], m[2]), glm::cross(m[0], m[1]));
}
