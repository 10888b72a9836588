#include "particles/drawing/Geometry.h"

namespace PXS {

namespace {

using engine::ParticleFrame;
using Input = ParticleSystemGeomConstInputData;

/// From the particle's place.
struct Corners {
    Vec3 topLeft, topRight, bottomRight, bottomLeft;
};

/// `across` and `up` reach from the middle to the edges of the untrimmed picture.
Corners spanned(const Vec3& across, const Vec3& up, const ParticleFrame& reach) {
    const Vec3 left = across * reach.left, right = across * reach.right, top = up * reach.top,
               bottom = up * reach.bottom;
    return {top - left, top + right, right - bottom, -left - bottom};
}

Corners billboard(float degrees, const Vec3& half, const ParticleFrame& reach) {
    const float angle = engine::toRadians(degrees), sine = std::sin(angle), cosine = std::cos(angle);
    return spanned(Vec3(cosine, -sine, 0) * half, Vec3(sine, cosine, 0) * half, reach);
}

/// Effects are made for its slight turn.
Corners diamond(float degrees, const Vec3& half, const Vec3& xSpan, const Vec3& ySpan) {
    const float angle = engine::toRadians(degrees + 0.7853982f), sine = std::sin(angle), cosine = std::cos(angle);
    const Vec3 first = (xSpan * cosine + ySpan * sine) * half, second = (ySpan * cosine - xSpan * sine) * half;
    return {first, second, -first, -second};
}

/// The picture's left edge leads.
Corners stretched(const Vec3& velocity, float length, float velocityScale, const Vec3& fromCamera, const Vec3& half,
                  const ParticleFrame& reach) {
    Vec3 stretch(0);
    Vec2 side(1, 0);
    if (const float squared = glm::dot(velocity, velocity); squared > 1e-5f) {
        stretch = velocity * (length / std::sqrt(squared) + velocityScale);
        const Vec3 upright = glm::cross(fromCamera, stretch);
        side = Vec2(upright.x, upright.y).normalized();
    }
    const Corners around = spanned(stretch * -0.5f, Vec3(side.x, side.y, 0) * half, reach);
    const Vec3 middle = stretch * -0.5f;
    return {around.topLeft + middle, around.topRight + middle, around.bottomRight + middle, around.bottomLeft + middle};
}

ParticleFrame tileAt(const Input& input, float sheetIndex) {
    const int tile = PieceAt(sheetIndex, input.tilesX * input.tilesY);
    const Vec2 size(1 / float(input.tilesX), 1 / float(input.tilesY));
    const Vec2 corner(float(tile % input.tilesX) * size.x, float(tile / input.tilesX) * size.y);
    return {.bottomLeft = corner + Vec2(0, size.y),
            .bottomRight = corner + size,
            .topLeft = corner,
            .topRight = corner + Vec2(size.x, 0)};
}

/// `cornersOf` gets a particle's index, its place in the world, half its size along each axis, and how far its frame
/// reaches.
template <class CornersOf>
void generate(std::span<engine::Quad> quads, const Input& input, const Particles& particles,
              const ParticleSystemParticlesTempData& look, CornersOf cornersOf) {
    const ParticleFrame whole;
    const Mat4 toWorld = input.toWorld;
    const Vec3 halfScale = input.quadScale * 0.5f;
    ParticleFrame frame = input.displayFrame;
    for (size_t i = 0; i < quads.size(); ++i) {
        if (!input.frames.empty()) frame = input.frames[size_t(PieceAt(look.sheetIndex[i], int(input.frames.size())))];
        if (input.usesTiles) frame = tileAt(input, look.sheetIndex[i]);
        const Vec3 place = TransformPoint(toWorld, particles.position[i]);
        const Corners corners = cornersOf(i, place, halfScale * look.size[i], input.usesExtents ? frame : whole);
        const auto vertex = [&, color = look.color[i]](const Vec3& corner, Vec2 texture) {
            return engine::Vertex{place + corner, color, texture.x, texture.y};
        };
        quads[i].topLeft = vertex(corners.topLeft, frame.topLeft);
        quads[i].bottomLeft = vertex(corners.bottomLeft, frame.bottomLeft);
        quads[i].topRight = vertex(corners.topRight, frame.topRight);
        quads[i].bottomRight = vertex(corners.bottomRight, frame.bottomRight);
    }
}

}  // namespace

void GenerateParticleGeometry(std::span<engine::Quad> quads, const Input& input,
                              const ParticleSystemRendererData& renderer, const Particles& particles,
                              const ParticleSystemParticlesTempData& look) {
    const auto diamonds = [&](const Vec3& xSpan, const Vec3& ySpan) {
        generate(quads, input, particles, look, [&](size_t i, const Vec3&, const Vec3& half, const ParticleFrame&) {
            return diamond(particles.rotation[i], half, xSpan, ySpan);
        });
    };
    switch (renderer.m_RenderMode) {
        case Billboard:
            return generate(quads, input, particles, look,
                            [&](size_t i, const Vec3&, const Vec3& half, const ParticleFrame& reach) {
                                return billboard(particles.rotation[i], half, reach);
                            });
        case Stretched:
            return generate(quads, input, particles, look,
                            [&](size_t i, const Vec3& place, const Vec3& half, const ParticleFrame& reach) {
                                return stretched(TransformDirection(input.toWorld, particles.GetTotalVelocity(i)),
                                                 (half.x + half.y) * renderer.m_LengthScale, renderer.m_VelocityScale,
                                                 place - input.camera, half, reach);
                            });
        case HorizontalBillboard:
            return diamonds({-1, 0, 0}, {0, 0, 1});
        case VerticalBillboard:
            return diamonds({1, 0, 0}, {0, 1, 0});
    }
}

}  // namespace PXS
