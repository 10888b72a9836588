/*
 * Puts a flat set of named setters and getters in front of three shared objects: the read-only
 * state, the modules and the renderer. A call writes straight into one of them, and the simulation
 * meets the new value when it next reads that field. Curves and gradients are converted on the way
 * by take and give, because callers use a data form and the modules an evaluated one. Two groups
 * do more than store: the renderer scale is kept in two places, and changes to the sheet's frames
 * raise a flag.
 */
#pragma once

#include <utility>

#include "particles/drawing/ParticleSystemRenderer.h"
#include "particles/system/ParticleModules.h"
#include "particles/system/Records.h"

namespace PXS {

/// The settings of a system, under the names that scenes give them. A value is stored as it comes; who uses it keeps it
/// within reason. What each means is told at its field.
class ParticleProperties {
public:
    // Lets a derived system be deleted through a pointer to this class.
    virtual ~ParticleProperties() = default;

    const ReadOnlyState& GetReadOnlyState() const { return _ro; }
    // Writing through this reference goes around the setters. Whoever changes the frame fields of
    // uv this way has to raise framesDirty too.
    ParticleModules& GetModules() { return _modules; }
    ParticleSystemRenderer& GetRenderer() { return _renderer; }

    // clang-format off

    // ---- Time and scale

    void setLengthInSec(float value) { _ro.lengthInSec = value; }
    // A negative delay is raised to 0 only by CheckConsistency of the state, which this setter
    // does not call. The same goes for the speed below.
    void setStartDelay(float value) { _ro.startDelay = value; }
    void setSpeed(float value) { _ro.speed = value; }
    // With 0, TakeSeed falls back on the global random seed. Any other number is returned as it
    // is, so each start gets the same one.
    void setRandomSeed(uint32_t value) { _ro.randomSeed = value; }
    // Tick reads this in each call. Without looping the clock stops at the length of the cycle;
    // switched on again, it runs on from there and wraps.
    void setLooping(bool on) { _ro.looping = on; }
    void setPrewarm(bool on) { _ro.prewarm = on; }
    // This changes no scale by itself: globalScale keeps its old value until SetGlobalScale is
    // called again. A number outside the enum acts like Shape there, so the scales of the nodes
    // are ignored.
    void setScalingMode(int value) { _ro.scalingMode = value; }
    void setPlayOnAwake(bool on) { _ro.playOnAwake = on; }
    // Only the flag changes. Particles that already exist keep their numbers, which
    // CalculatePositionAndVelocity then reads in the other space, so they would seem to jump
    // unless the caller converts or clears them.
    void setUseLocalSpace(bool on) { _ro.moveWithTransform = on; }

    // ---- Start values

    void setInitialModuleLifetime(const MinMaxCurveData& curve) { take(_modules.initial.startLifetime, curve); }
    // The curve is read at the share of the cycle at which a particle is born: 2.5 seconds into a
    // cycle of 5 it is read at 0.5. A stepped system asks for it at birth only, while
    // UpdateProcedural asks again in each update, so there a change also reaches particles that
    // are already flying.
    void setInitialModuleSpeed(const MinMaxCurveData& curve) { take(_modules.initial.startSpeed, curve); }
    void setInitialModuleSize(const MinMaxCurveData& curve) { take(_modules.initial.startSize, curve); }
    void setInitialModuleRotation(const MinMaxCurveData& curve) { take(_modules.initial.startRotation, curve); }
    void setInitialModuleColor(const MinMaxGradientData& colors) { take(_modules.initial.startColor, colors); }
    void setInitialModuleGravityModifier(float value) { _modules.initial.gravityModifier = value; }
    // In StartModules the newborn get this share of the emitter's velocity on top of their own:
    // with 0.5 and an emitter moving at 10, they gain 5. Particles that are already there do not
    // change.
    void setInitialModuleInheritVelocity(float value) { _modules.initial.inheritVelocity = value; }
    // LimitParticleCount brings the number into its range when it is used. Lowering it removes
    // nothing at once, but the next AddNewParticles cuts the set from its end: with no staged
    // particles, 80 present and a new maximum of 50, the last 30 go.
    void setInitialModuleMaxNumParticles(int value) { _modules.initial.maxNumParticles = value; }

    // ---- Emission

    void setEmissionModuleEnabled(bool on) { _modules.emission.enabled = on; }
    void setEmissionModuleType(int value) { _modules.emission.data.m_Type = value; }
    // EmitFromModules passes the data on in each call, so a new rate counts from the next one.
    // What the emission state has already accumulated is left as it was.
    void setEmissionModuleRate(const MinMaxCurveData& curve) { take(_modules.emission.data.rate, curve); }

    // ---- Shape

    void setShapeModuleEnabled(bool on) { _modules.shape.enabled = on; }
    // The shape settings are stored even while the module is off, and are used once it is on.
    // UpdateProcedural runs the shape again for each replay, so there a change also moves living
    // particles.
    void setShapeModuleType(int value) { _modules.shape.type = value; }
    void setShapeModuleRadius(float value) { _modules.shape.radius = value; }
    void setShapeModuleRadiusThickness(float value) { _modules.shape.radiusThickness = value; }
    void setShapeModuleBurstSpread(bool on) { _modules.shape.burstSpread = on; }
    void setShapeModuleSpreadSpaceThickness(float value) { _modules.shape.spreadSpaceThickness = value; }
    void setShapeModuleAngle(float value) { _modules.shape.angle = value; }
    void setShapeModuleLength(float value) { _modules.shape.length = value; }
    void setShapeModuleArc(float value) { _modules.shape.arc = value; }
    void setShapeModuleBoxX(float value) { _modules.shape.boxX = value; }
    void setShapeModuleBoxY(float value) { _modules.shape.boxY = value; }
    void setShapeModuleBoxZ(float value) { _modules.shape.boxZ = value; }
    void setShapeModuleRandomDirection(bool on) { _modules.shape.randomDirection = on; }

    // ---- Velocity

    void setVelocityModuleEnabled(bool on) { _modules.velocity.enabled = on; }
    bool getVelocityModuleEnabled() const { return _modules.velocity.enabled; }
    // Each axis has a curve of its own. As long as the module is enabled, its SupportsProcedural
    // has a say in whether the system can be worked out without steps, so a new curve can change
    // the way the whole system is updated.
    void setVelocityModuleXCurve(const MinMaxCurveData& curve) { take(_modules.velocity.x, curve); }
    // The result is a separate value converted from the curve. Changing it has no effect on the
    // module until it is handed back to the setter; this holds for all getters that go through
    // give.
    MinMaxCurveData getVelocityModuleXCurve() const { return give(_modules.velocity.x); }
    void setVelocityModuleYCurve(const MinMaxCurveData& curve) { take(_modules.velocity.y, curve); }
    MinMaxCurveData getVelocityModuleYCurve() const { return give(_modules.velocity.y); }
    void setVelocityModuleZCurve(const MinMaxCurveData& curve) { take(_modules.velocity.z, curve); }
    MinMaxCurveData getVelocityModuleZCurve() const { return give(_modules.velocity.z); }
    void setVelocityModuleInWorldSpace(bool on) { _modules.velocity.inWorldSpace = on; }
    bool getVelocityModuleInWorldSpace() const { return _modules.velocity.inWorldSpace; }

    // ---- Limit and drag

    void setClampVelocityModuleEnabled(bool on) { _modules.clampVelocity.enabled = on; }
    // UpdateProcedural has no place for this module, so its limit and drag can count only where
    // particles are stepped.
    bool getClampVelocityModuleEnabled() const { return _modules.clampVelocity.enabled; }
    void setClampVelocityModuleXCurve(const MinMaxCurveData& curve) { take(_modules.clampVelocity.x, curve); }
    MinMaxCurveData getClampVelocityModuleXCurve() const { return give(_modules.clampVelocity.x); }
    void setClampVelocityModuleYCurve(const MinMaxCurveData& curve) { take(_modules.clampVelocity.y, curve); }
    MinMaxCurveData getClampVelocityModuleYCurve() const { return give(_modules.clampVelocity.y); }
    void setClampVelocityModuleZCurve(const MinMaxCurveData& curve) { take(_modules.clampVelocity.z, curve); }
    MinMaxCurveData getClampVelocityModuleZCurve() const { return give(_modules.clampVelocity.z); }
    // Kept beside the three curves for the axes. Setting one of the four does not clear the
    // others, so switching separateAxis back and forth loses nothing.
    void setClampVelocityModuleMagnitude(const MinMaxCurveData& curve) { take(_modules.clampVelocity.magnitude, curve); }
    MinMaxCurveData getClampVelocityModuleMagnitude() const { return give(_modules.clampVelocity.magnitude); }
    void setClampVelocityModuleDrag(const MinMaxCurveData& curve) { take(_modules.clampVelocity.drag, curve); }
    MinMaxCurveData getClampVelocityModuleDrag() const { return give(_modules.clampVelocity.drag); }
    void setClampVelocityModuleInWorldSpace(bool on) { _modules.clampVelocity.inWorldSpace = on; }
    bool getClampVelocityModuleInWorldSpace() const { return _modules.clampVelocity.inWorldSpace; }
    void setClampVelocityModuleSeparateAxis(bool on) { _modules.clampVelocity.separateAxis = on; }
    bool getClampVelocityModuleSeparateAxis() const { return _modules.clampVelocity.separateAxis; }
    // Independent of the flag for velocity below: both may be on at once, and neither setter
    // touches the other.
    void setClampVelocityModuleMultiplyDragByParticleSize(bool on) { _modules.clampVelocity.multiplyDragByParticleSize = on; }
    bool getClampVelocityModuleMultiplyDragByParticleSize() const { return _modules.clampVelocity.multiplyDragByParticleSize; }
    void setClampVelocityModuleMultiplyDragByParticleVelocity(bool on) { _modules.clampVelocity.multiplyDragByParticleVelocity = on; }
    bool getClampVelocityModuleMultiplyDragByParticleVelocity() const { return _modules.clampVelocity.multiplyDragByParticleVelocity; }
    // The module's own CheckConsistency runs after a transfer, not after this call, so a value set
    // here stays unchecked until then.
    void setClampVelocityModuleDampen(float value) { _modules.clampVelocity.dampen = value; }
    float getClampVelocityModuleDampen() const { return _modules.clampVelocity.dampen; }

    // ---- Force

    void setForceModuleEnabled(bool on) { _modules.force.enabled = on; }
    bool getForceModuleEnabled() const { return _modules.force.enabled; }
    // As with velocity, an enabled force can keep the system from being worked out in closed form.
    // UpdateBounds asks the same question, so the curve also decides whether the bounds are
    // estimated or measured from the positions.
    void setForceModuleXCurve(const MinMaxCurveData& curve) { take(_modules.force.x, curve); }
    MinMaxCurveData getForceModuleXCurve() const { return give(_modules.force.x); }
    void setForceModuleYCurve(const MinMaxCurveData& curve) { take(_modules.force.y, curve); }
    MinMaxCurveData getForceModuleYCurve() const { return give(_modules.force.y); }
    void setForceModuleZCurve(const MinMaxCurveData& curve) { take(_modules.force.z, curve); }
    MinMaxCurveData getForceModuleZCurve() const { return give(_modules.force.z); }
    void setForceModuleInWorldSpace(bool on) { _modules.force.inWorldSpace = on; }
    bool getForceModuleInWorldSpace() const { return _modules.force.inWorldSpace; }
    void setForceModuleRandomizePerFrame(bool on) { _modules.force.randomizePerFrame = on; }
    bool getForceModuleRandomizePerFrame() const { return _modules.force.randomizePerFrame; }

    // ---- Colour

    void setColorModuleEnabled(bool on) { _modules.color.enabled = on; }
    bool getColorModuleEnabled() const { return _modules.color.enabled; }
    // The type of the argument picks the overload of take, which converts gradients here and
    // curves elsewhere.
    void setColorModuleGradient(const MinMaxGradientData& colors) { take(_modules.color.gradient, colors); }
    MinMaxGradientData getColorModuleGradient() const { return give(_modules.color.gradient); }
    void setColorBySpeedModuleEnabled(bool on) { _modules.colorBySpeed.enabled = on; }
    bool getColorBySpeedModuleEnabled() const { return _modules.colorBySpeed.enabled; }
    void setColorBySpeedModuleGradient(const MinMaxGradientData& colors) { take(_modules.colorBySpeed.gradient, colors); }
    MinMaxGradientData getColorBySpeedModuleGradient() const { return give(_modules.colorBySpeed.gradient); }
    // Both ends arrive in one call, so the module never holds a new start with an old end. They
    // are not put in order here.
    void setColorBySpeedModuleRange(Vec2 range) { _modules.colorBySpeed.range = range; }
    Vec2 getColorBySpeedModuleRange() const { return _modules.colorBySpeed.range; }

    // ---- Size

    void setSizeModuleEnabled(bool on) { _modules.size.enabled = on; }
    bool getSizeModuleEnabled() const { return _modules.size.enabled; }
    // This curve is apart from the start size, which belongs to the initial module, so setting one
    // leaves the other as it is.
    void setSizeModuleCurve(const MinMaxCurveData& curve) { take(_modules.size.curve, curve); }
    MinMaxCurveData getSizeModuleCurve() const { return give(_modules.size.curve); }
    void setSizeBySpeedModuleEnabled(bool on) { _modules.sizeBySpeed.enabled = on; }
    bool getSizeBySpeedModuleEnabled() const { return _modules.sizeBySpeed.enabled; }
    void setSizeBySpeedModuleCurve(const MinMaxCurveData& curve) { take(_modules.sizeBySpeed.curve, curve); }
    MinMaxCurveData getSizeBySpeedModuleCurve() const { return give(_modules.sizeBySpeed.curve); }
    void setSizeBySpeedModuleRange(Vec2 range) { _modules.sizeBySpeed.range = range; }
    Vec2 getSizeBySpeedModuleRange() const { return _modules.sizeBySpeed.range; }

    // ---- Rotation

    void setRotationModuleEnabled(bool on) { _modules.rotation.enabled = on; }
    bool getRotationModuleEnabled() const { return _modules.rotation.enabled; }
    // What is called rate here is the field curve of the module, the same one that
    // CheckSupportsProcedural asks about. UpdateProcedural applies the module once to the whole
    // set, after all replays have been laid out.
    void setRotationModuleRate(const MinMaxCurveData& curve) { take(_modules.rotation.curve, curve); }
    MinMaxCurveData getRotationModuleRate() const { return give(_modules.rotation.curve); }
    void setRotationBySpeedModuleEnabled(bool on) { _modules.rotationBySpeed.enabled = on; }
    bool getRotationBySpeedModuleEnabled() const { return _modules.rotationBySpeed.enabled; }
    void setRotationBySpeedModuleCurve(const MinMaxCurveData& curve) { take(_modules.rotationBySpeed.curve, curve); }
    MinMaxCurveData getRotationBySpeedModuleCurve() const { return give(_modules.rotationBySpeed.curve); }
    void setRotationBySpeedModuleRange(Vec2 range) { _modules.rotationBySpeed.range = range; }
    Vec2 getRotationBySpeedModuleRange() const { return _modules.rotationBySpeed.range; }

    // ---- External forces

    void setExternalForcesModuleEnabled(bool on) { _modules.externalForces.enabled = on; }
    bool getExternalForcesModuleEnabled() const { return _modules.externalForces.enabled; }
    void setExternalForcesModuleMultiplier(float value) { _modules.externalForces.multiplier = value; }
    float getExternalForcesModuleMultiplier() const { return _modules.externalForces.multiplier; }

    // ---- Sub-emitter

    void setSubEmitterModuleEnabled(bool on) { _modules.subEmitter.enabled = on; }
    bool getSubEmitterModuleEnabled() const { return _modules.subEmitter.enabled; }
    void setSubEmitterModuleSubEmitterType(int value) { _modules.subEmitter.subEmitterType = value; }
    int getSubEmitterModuleSubEmitterType() const { return _modules.subEmitter.subEmitterType; }
    // The five inherit settings share one pair of methods and differ only in the constant they
    // pass. Setter and getter of one setting must name the same constant, or a value would be read
    // back from another setting.
    void setSubEmitterModuleInheritColor(bool on) { _modules.subEmitter.SetInherits(inheritColor, on); }
    bool getSubEmitterModuleInheritColor() const { return _modules.subEmitter.Inherits(inheritColor); }
    void setSubEmitterModuleInheritSize(bool on) { _modules.subEmitter.SetInherits(inheritSize, on); }
    bool getSubEmitterModuleInheritSize() const { return _modules.subEmitter.Inherits(inheritSize); }
    void setSubEmitterModuleInheritRotation(bool on) { _modules.subEmitter.SetInherits(inheritRotation, on); }
    bool getSubEmitterModuleInheritRotation() const { return _modules.subEmitter.Inherits(inheritRotation); }
    void setSubEmitterModuleInheritLifetime(bool on) { _modules.subEmitter.SetInherits(inheritLifetime, on); }
    bool getSubEmitterModuleInheritLifetime() const { return _modules.subEmitter.Inherits(inheritLifetime); }
    void setSubEmitterModuleInheritDuration(bool on) { _modules.subEmitter.SetInherits(inheritDuration, on); }
    bool getSubEmitterModuleInheritDuration() const { return _modules.subEmitter.Inherits(inheritDuration); }

    // ---- Sheet

    void setUVModuleEnabled(bool on) { _modules.uv.enabled = on; }
    bool getUVModuleEnabled() const { return _modules.uv.enabled; }
    void setUVModuleCurve(const MinMaxCurveData& curve) { take(_modules.uv.frameOverTime, curve); }
    MinMaxCurveData getUVModuleCurve() const { return give(_modules.uv.frameOverTime); }
    void setUVModuleTilesX(int value) { _modules.uv.tilesX = value; }
    int getUVModuleTilesX() const { return _modules.uv.tilesX; }
    void setUVModuleTilesY(int value) { _modules.uv.tilesY = value; }
    int getUVModuleTilesY() const { return _modules.uv.tilesY; }
    void setUVModuleAnimationType(int value) { _modules.uv.animationType = value; }
    int getUVModuleAnimationType() const { return _modules.uv.animationType; }
    void setUVModuleRowIndex(int value) { _modules.uv.rowIndex = value; }
    int getUVModuleRowIndex() const { return _modules.uv.rowIndex; }
    void setUVModuleCycles(float value) { _modules.uv.cycles = value; }
    float getUVModuleCycles() const { return _modules.uv.cycles; }
    void setUVModuleRandomRow(bool on) { _modules.uv.randomRow = on; }
    bool getUVModuleRandomRow() const { return _modules.uv.randomRow; }
    void setUVModuleMode(int value) { _modules.uv.mode = value; }
    int getUVModuleMode() const { return _modules.uv.mode; }
    // The prefix and the two indices go through changeFrames, because a change to them makes the
    // frames found so far out of date. The other sheet settings are plain values and raise no
    // flag.
    void setUVModuleFrameNamePrefix(const std::string& value) { changeFrames(_modules.uv.frameNamePrefix, value); }
    const std::string& getUVModuleFrameNamePrefix() const { return _modules.uv.frameNamePrefix; }
    void setUVModuleFrameStartIndex(int value) { changeFrames(_modules.uv.frameStartIndex, value); }
    int getUVModuleFrameStartIndex() const { return _modules.uv.frameStartIndex; }
    // Start and end are set one at a time, so for a moment the start can lie beyond the end.
    // Changing both raises the same flag, which is enough for one refresh to serve the two.
    void setUVModuleFrameEndIndex(int value) { changeFrames(_modules.uv.frameEndIndex, value); }
    int getUVModuleFrameEndIndex() const { return _modules.uv.frameEndIndex; }
    void setUVModuleFrameCount(int) {}  ///< The two indices say it.
    // A number given to the setter does not come back here. Code that needs the count has to work
    // it out from the indices.
    int getUVModuleFrameCount() const { return 0; }

    // ---- Renderer

    void setRendererOrthographic(bool on) { _renderer.data.m_Orthographic = on; }
    bool getRendererOrthographic() const { return _renderer.data.m_Orthographic; }
    // Both copies must stay equal: estimateBounds reads the renderer's, while SetGlobalScale and
    // WithoutRenderScale use the one in the state. Writing only one would make bounds and
    // particles disagree. As with the scaling mode, globalScale follows at the next
    // SetGlobalScale.
    void setRendererScale(float value) { _ro.renderScale = _renderer.data.m_Scale = value; }
    float getRendererScale() const { return _renderer.data.m_Scale; }
    void setRendererRenderMode(int value) { _renderer.data.m_RenderMode = value; }
    int getRendererRenderMode() const { return _renderer.data.m_RenderMode; }
    void setRendererSortMode(int value) { _renderer.data.m_SortMode = value; }
    int getRendererSortMode() const { return _renderer.data.m_SortMode; }
    void setRendererMaxParticleSize(float value) { _renderer.data.m_MaxParticleSize = value; }
    float getRendererMaxParticleSize() const { return _renderer.data.m_MaxParticleSize; }
    void setRendererCameraVelocityScale(float value) { _renderer.data.m_CameraVelocityScale = value; }
    float getRendererCameraVelocityScale() const { return _renderer.data.m_CameraVelocityScale; }
    void setRendererVelocityScale(float value) { _renderer.data.m_VelocityScale = value; }
    float getRendererVelocityScale() const { return _renderer.data.m_VelocityScale; }
    void setRendererLengthScale(float value) { _renderer.data.m_LengthScale = value; }
    float getRendererLengthScale() const { return _renderer.data.m_LengthScale; }
    void setRendererSortingFudge(float value) { _renderer.data.m_SortingFudge = value; }
    // This asks the renderer's method, while its neighbours read the data directly, so it need not
    // return the number that was last set.
    float getRendererSortingFudge() const { return _renderer.GetSortingFudge(); }
    void setRendererNormalDirection(float value) { _renderer.data.m_NormalDirection = value; }
    float getRendererNormalDirection() const { return _renderer.data.m_NormalDirection; }
    // clang-format on

protected:
    // Outside code gets this only as const, so it has to use the setters; derived classes can
    // write to it directly.
    ReadOnlyState _ro;
    ParticleModules _modules;
    ParticleSystemRenderer _renderer;

private:
    // The whole curve is replaced, so nothing of the old one remains. Setters call the same name
    // for curves and gradients, and the type of the field selects the conversion.
    static void take(MinMaxCurve& curve, const MinMaxCurveData& data) { curve = TransferMinMaxCurveFromData(data); }
    static void take(MinMaxGradient& colors, const MinMaxGradientData& data) {
        colors = TransferMinMaxGradientFromData(data);
    }
    // The way back from take, for the getters. It reads the module's curve and leaves it
    // unchanged.
    static MinMaxCurveData give(const MinMaxCurve& curve) { return TransferMinMaxCurveToData(curve); }
    static MinMaxGradientData give(const MinMaxGradient& colors) { return TransferMinMaxGradientToData(colors); }

    template <class T>
    void changeFrames(T& field, const T& value) {
        // exchange stores the new value and returns the old one, so a single line both sets and
        // compares: 4 over 0 raises the flag, 4 over 4 leaves it as it was. The flag is never
        // lowered here, so an earlier change that is still waiting is not lost.
        if (std::exchange(field, value) != value) _modules.uv.framesDirty = true;
    }
};

}  // namespace PXS
