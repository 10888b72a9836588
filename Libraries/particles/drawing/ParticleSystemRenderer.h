#pragma once

#include <span>
#include <vector>

#include "engine/drawing/Vertex.h"
#include "particles/drawing/Sorting.h"
#include "particles/modules/UVModule.h"

namespace PXS {

enum ParticleSystemRenderMode {
    Billboard,
    Stretched,            ///< From the particle back along its way.
    HorizontalBillboard,  ///< A diamond between x and z.
    VerticalBillboard,    ///< A diamond between x and y.
    AxisOnly,             ///< Nothing is drawn.
};

struct ParticleSystemRendererData {
    float m_Scale = 1;  ///< Points for each unit.
    int m_RenderMode = Billboard;
    int m_SortMode = SortNone;
    float m_VelocityScale = 0, m_LengthScale = 2;  ///< A stretched quad is so many times its speed and its size long.

    // Kept for scenes and archives. Without a camera and without light they show nowhere.
    bool m_Orthographic = false;
    float m_MaxParticleSize = 0.5f, m_CameraVelocityScale = 0, m_SortingFudge = 0, m_NormalDirection = 1;
};

/// Makes quads in the world of a system's particles.
class ParticleSystemRenderer {
public:
    virtual ~ParticleSystemRenderer() = default;

    /// Sorts the particles and writes a quad for each. Answers those to draw.
    virtual std::span<const engine::Quad> Render(RParticleSystem& system);
    virtual float GetSortingFudge() const { return data.m_SortingFudge; }
    virtual void Reset() { data = {}; }
    virtual void RendererBecameVisible() {}
    virtual void RendererBecameInvisible() {}

    /// Each acts on this system alone.
    static void CalculateTotalParticleCount(size_t& count, const RParticleSystem& system);
    static void SetUsesAxisOfRotationRec(RParticleSystem& system, bool uses);

    template <class Archive>
    void Transfer(Archive& archive) {
        archive.Transfer(data.m_Scale, "m_Scale");
        archive.Transfer(data.m_RenderMode, "m_RenderMode");
        archive.Transfer(data.m_MaxParticleSize, "m_MaxParticleSize");
        archive.Transfer(data.m_CameraVelocityScale, "m_CameraVelocityScale");
        archive.Transfer(data.m_VelocityScale, "m_VelocityScale");
        archive.Transfer(data.m_LengthScale, "m_LengthScale");
        archive.Transfer(data.m_SortingFudge, "m_SortingFudge");
        archive.Transfer(data.m_NormalDirection, "m_NormalDirection");
        archive.Transfer(data.m_SortMode, "m_SortMode");
    }

    ParticleSystemRendererData data;
    std::vector<PXS_PARTICLEQUAD_VERTEX_INFO> frames;  ///< The numbered ones.

private:
    void RenderInternal(RParticleSystem& system, std::span<engine::Quad> quads);

    ParticleSystemParticlesTempData _look;
    dynamic_array<ParticleSort> _order;
};

}  // namespace PXS
