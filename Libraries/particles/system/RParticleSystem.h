#pragma once

#include "engine/drawing/Material.h"
#include "engine/drawing/Textured.h"
#include "engine/nodes/Node.h"
#include "engine/pictures/SpriteFrame.h"
#include "particles/system/ParticleProperties.h"
#include "particles/system/ParticleSystemManager.h"
#include "scene_format/NodeInterfaces.h"

namespace PXS {

/// A particle effect made of modules, as scenes describe it. The manager steps it, also before it is on stage. Its
/// particles are drawn in the world's space, without the node's colour and opacity.
class RParticleSystem : public engine::Node,
                        public engine::Textured,
                        public ParticleProperties,
                        public IEditorNodeLoadListener,
                        public DrovikTimelineEventListener {
public:
    static RParticleSystem* create();
    ~RParticleSystem() override;
    bool init() override;

    // ---- This system alone

    /// Takes its seed and its place, and plays if it does so on awaking.
    void AwakeFromLoad();
    /// From time 0. Nothing for a sub-emitter.
    void Play();
    /// Emits no more; particles live on.
    void Stop() { _state.stopEmitting = true; }
    /// Drops all particles. With `updateNow` the bounds follow at once.
    void Clear(bool updateNow = true);
    /// Clears it and takes it out of the manager, for a system that nobody sees.
    void Cull();
    /// Steps the particles that are there, and emits none.
    void KeepUpdating();

    bool IsPlaying() const { return _state.playing; }
    bool GetLoop() const { return _ro.looping; }
    float GetLengthInSec() const { return _ro.lengthInSec; }
    bool GetIsDistanceEmitter() const {
        return _modules.emission.data.m_Type == ParticleSystemEmissionData::OverDistance;
    }
    size_t GetParticleCount() const { return _particles.array_size(); }
    Particles& GetParticles() { return _particles; }
    State& GetState() { return _state; }

    // ---- A tree is this system and the systems below it, as far as no other kind of node stands between

    /// Leaves out what is hidden.
    void AwakeFromLoadTree();
    void PlayTree();
    void StopTree();
    void ClearTree();
    void StopAndClearTree();
    void ClearAndPlayTree();
    void PauseTree();
    void ResumeTree();

    // ---- A group is the whole tree that this system belongs to

    RParticleSystem* FindGroupRoot();
    void AwakeFromLoadGroup() { FindGroupRoot()->AwakeFromLoadTree(); }
    void PlayGroup() { FindGroupRoot()->PlayTree(); }
    void StopGroup() { FindGroupRoot()->StopTree(); }
    void ClearGroup() { FindGroupRoot()->ClearTree(); }
    void StopAndClearGroup() { FindGroupRoot()->StopAndClearTree(); }
    void ClearAndPlayGroup() { FindGroupRoot()->ClearAndPlayTree(); }
    void PauseGroup() { FindGroupRoot()->PauseTree(); }
    void ResumeGroup() { FindGroupRoot()->ResumeTree(); }

    enum TimelineEvent { PlayEvent = 1, ClearEvent, PauseEvent, ResumeEvent };
    /// Acts on the group.
    void triggerDrovikTimelineEvent(int event) override;
    int getDrovikTimelineEvent() const override { return PlayEvent; }

    // ---- Picture

    engine::Texture* getTexture() const override { return _texture.get(); }
    void setTexture(engine::Texture* texture) override;
    void setDisplayFrame(engine::SpriteFrame* frame);
    /// Under a material the whole texture shows.
    void setTextureWithRect(engine::Texture* texture, const engine::Rect& rect, bool rotated, Vec2 offset,
                            const engine::Size& originalSize);
    void initTexCoordsWithRect(const engine::Rect& rect, bool rotated, Vec2 offset, const engine::Size& originalSize);
    const PXS_PARTICLEQUAD_VERTEX_INFO& GetVertexInfo() const { return _vertexInfo; }
    /// False for a square picture of its own; only such a one is cut into tiles.
    bool HasCustomVertexInfo() const { return _customVertexInfo; }
    void GetNumTiles(int& columns, int& rows) const;

    engine::BlendFunc getBlendFunc() const override { return _blend; }
    void setBlendFunc(engine::BlendFunc blend) override;
    virtual void updateBlendFunc();
    bool IsPremultiplied() const { return _premultiplied; }

    /// Comes before the file. Without its material such a system draws nothing.
    void setUseMaterialFile(bool use) { _useMaterialFile = use; }
    void setMaterialFile(const std::string& file);

    /// Also makes room for the quads that life, rate and bursts will need.
    void setEmissionModuleBurstData(const EmissionData& bursts);
    /// Room for so many quads, which stays.
    std::span<engine::Quad> allocMemory(size_t count);

    /// Writes all settings to an archive, or reads them from it.
    template <class Archive>
    void Transfer(Archive& archive) {
        _ro.Transfer(archive);
        _ro.CheckConsistency();
        _state.Transfer(archive);
        _modules.Transfer(archive);
        archive.Transfer(_renderer, "ParticleSystemRenderer");
        _ro.renderScale = getRendererScale();
        if (Archive::IsReading) _state.invalidateProcedural = true;
    }

    // ---- Node

    void onEditorNodeLoaded() override { AwakeFromLoad(); }
    void onEnter() override;
    void onExit() override;
    void draw(engine::Renderer& renderer, const Mat4& transform, uint32_t flags) override;

    // ---- The manager

    void AddToManager() { gParticleSystemManager.Add(*this); }
    void RemoveFromManager() { gParticleSystemManager.Remove(*this); }
    bool IsInManager() const { return _managerIndex >= 0; }
    static void BeginUpdateAll() { gParticleSystemManager.BeginUpdateAll(); }
    static void EndUpdateAll() { gParticleSystemManager.EndUpdateAll(); }
    static void SyncJobs() { gParticleSystemManager.SyncJobs(); }

    // ---- A frame

    /// Finds out where the node is, and who its sub-emitters are.
    void Update0(float dt);
    /// Emits and moves, in equal steps of at most 0.03 s; with `fixedDelta` a step is the director's frame.
    /// `procedural` makes all particles anew from their emissions, in closed form.
    void Update1(float dt, bool fixedDelta = false, bool procedural = false);
    /// Tells the sub-emitters what was recorded for them, and tidies up.
    void Update2();
    /// How the particles look now.
    void UpdateModulesNonIncremental(const Particles& particles, ParticleSystemParticlesTempData& look, size_t from,
                                     size_t to);

    /// Whether the closed form and the estimate of the bounds may be used.
    bool CheckSupportsProcedural() const;
    void UpdateBounds();

    /// Starts the particles that a particle of the parent asks for.
    void Emit(const SubEmitterEmitCommand& command, ParticleSystemEmitMode mode);
    static constexpr auto EmitFromData = EmissionModule::Emit;

    void SetUsesRotationalSpeed();
    void SetUsesEmitAccumulator(size_t count);
    /// No render mode turns about an axis, so none is kept.
    void SetUsesAxisOfRotation() {}
    size_t LimitParticleCount(size_t count) const;

private:
    friend class ParticleSystemManager;

    template <class Step>
    void forTree(Step step);
    void leaveWhenEnded();

    // Steps
    void Update1Incremental(float step, bool procedural);
    void UpdateModulesIncremental(Particles& particles, size_t first, float step);
    void UpdateModulesPreSimulationIncremental(Particles& particles, size_t from, size_t to, float step);
    void SimulateParticles(Particles& particles, size_t first, float step);
    void UpdateModulesPostSimulationIncremental(Particles& particles, size_t from, size_t to, float step);

    // Births
    /// A batch of new particles, born during a step that ends at the time `t`.
    struct Birth {
        ParticleSystemEmissionState emission;
        Mat4 matrix;
        Vec3 velocity;  ///< The emitter's.
        float t, step;
        size_t continuous;
        float frameOffset = 0;  ///< So many steps of this frame are still to come.
    };
    Emitted EmitFromModules(float fromT, float toT, float step);
    /// Answers the first new index. Both sets together stay within the maximum.
    size_t AddNewParticles(Particles& particles, size_t count);
    /// Births and steps of particles that the frame has time for. Only a damaged scene asks for more.
    size_t TakeWork(size_t particles);
    void StartParticles(Emitted due, float t, float step, float frameOffset);
    void StartModules(Particles& particles, size_t first, const Birth& birth);
    void giveDirectionAndSpeed(Particles& particles, size_t first, const Mat4& matrix, float t);
    void AddStagingBuffer();

    // The closed form
    void StartParticlesProcedural(Emitted due, float t, float step);
    void UpdateProcedural();
    Box estimateBounds() const;

    // Sub-emitters
    void SetupSubEmitters();
    void PlaybackSubEmitterCommandBuffer();

    // Picture
    void setTextureInternal(engine::Texture* texture);
    void showTextureToMaterial();
    void onDraw(engine::Renderer& renderer, const Mat4& world);

    State _state{this};
    Particles _particles;
    Particles _staging;  ///< Started by the parent in this frame.
    int _managerIndex = -1;
    size_t _birthSubEmitters = 0;  ///< Also those that don't count.
    size_t _work = 0;              ///< Taken in this frame.

    engine::RefPtr<engine::Texture> _texture;
    engine::RefPtr<engine::Material> _material;
    engine::BlendFunc _blend = engine::BlendFunc::Premultiplied;
    PXS_PARTICLEQUAD_VERTEX_INFO _vertexInfo;
    dynamic_array<engine::Quad> _quads;
    bool _useMaterialFile = false, _premultiplied = false, _customVertexInfo = false;
};

}  // namespace PXS
