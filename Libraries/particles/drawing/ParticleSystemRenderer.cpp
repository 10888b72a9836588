#include "particles/drawing/ParticleSystemRenderer.h"

#include "engine/stage/Director.h"
#include "particles/drawing/Geometry.h"
#include "particles/math/Transform.h"
#include "particles/system/RParticleSystem.h"

namespace PXS {

namespace {

constexpr float CameraHeight = 100'000;

void premultiply(dynamic_array<Color4B>& colors) {
    for (Color4B& color : colors) {
        const auto times = [alpha = unsigned(color.a)](unsigned channel) { return uint8_t(channel * alpha / 255); };
        color = {times(color.r), times(color.g), times(color.b), color.a};
    }
}

}  // namespace

std::span<const engine::Quad> ParticleSystemRenderer::Render(RParticleSystem& system) {
    RParticleSystem::SyncJobs();
    size_t count = 0;
    CalculateTotalParticleCount(count, system);
    SetUsesAxisOfRotationRec(system, data.m_RenderMode == AxisOnly);
    if (!count || data.m_RenderMode < Billboard || data.m_RenderMode >= AxisOnly) return {};
    const std::span<engine::Quad> quads = system.allocMemory(count);
    RenderInternal(system, quads);
    return quads;
}

void ParticleSystemRenderer::RenderInternal(RParticleSystem& system, std::span<engine::Quad> quads) {
    // Actions have run since the step, so place and scale are taken anew.
    ReadOnlyState ro = system.GetReadOnlyState();
    ro.SetGlobalScale(system);
    const Mat4 toWorld = ro.moveWithTransform ? Transform::GetLocalToWorldMatrixNoScale(system) : Mat4(1);

    Particles& particles = system.GetParticles();
    Sort(toWorld, particles, data.m_SortMode, _order);
    system.UpdateModulesNonIncremental(particles, _look, 0, quads.size());
    if (system.IsPremultiplied()) premultiply(_look.color);

    const Vec2 middle = engine::Director::get().getVisibleSize().asPoint() / 2;
    ParticleSystemGeomConstInputData input{
        .toWorld = toWorld,
        .quadScale = ro.globalScale * ro.WithoutRenderScale(1),
        .camera = {middle.x, middle.y, CameraHeight},
        .displayFrame = system.GetVertexInfo(),
        .usesExtents = system.HasCustomVertexInfo(),
    };
    if (!_look.sheetIndex.empty()) {
        const int mode = system.getUVModuleMode();
        if (mode == UVModule::Frames) input.frames = frames;
        input.usesTiles = mode == UVModule::Grid && !input.usesExtents;
        system.GetNumTiles(input.tilesX, input.tilesY);
    }
    GenerateParticleGeometry(quads, input, data, particles, _look);
}

void ParticleSystemRenderer::CalculateTotalParticleCount(size_t& count, const RParticleSystem& system) {
    count += system.GetParticleCount();
}

void ParticleSystemRenderer::SetUsesAxisOfRotationRec(RParticleSystem& system, bool uses) {
    if (uses) system.SetUsesAxisOfRotation();
}

}  // namespace PXS
