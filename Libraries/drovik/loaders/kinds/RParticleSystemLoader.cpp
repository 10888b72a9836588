/*
 * Connects the property names of a scene file with the setters of a particle system made of
 * modules. For each line of the long list, Rows reads the argument type from the setter's
 * signature, typesOf turns it into the property types that may bring such a value, and one row is
 * stored per type. The finished list becomes a table on top of NodeLoader's, built once and
 * shared. Labeled integers take the path of plain ones, and a missing picture gives a warning.
 */
#include "base/Log.h"
#include "drovik/loaders/kinds/ParticleLoaders.h"
#include "particles/system/RParticleSystem.h"

namespace drovik {

using namespace VORNNodeProperty;

namespace {

using System = PXS::RParticleSystem;

/// The types of a scene file that can bring a value of this kind.
template <class Value>
std::vector<PropertyType> typesOf() {
    // Value must be the bare type, without const or reference, or none of the comparisons match. A
    // kind with two property types gets two rows of the same name: a bool can come as Check or
    // SeparatorCheck, an int as Integer or IntegerLabeled.
    if (std::is_same_v<Value, float>) return {Float};
    if (std::is_same_v<Value, bool>) return {Check, SeparatorCheck};
    if (std::is_same_v<Value, int>) return {Integer, IntegerLabeled};
    if (std::is_same_v<Value, FloatPair>) return {FloatXY};
    if (std::is_same_v<Value, engine::Vec3>) return {FloatXYZ};
    if (std::is_same_v<Value, std::string>) return {String, MaterialFile};
    // With PXS:: the name is the class of the value; without it, the property type spelled the
    // same way.
    if (std::is_same_v<Value, PXS::MinMaxCurveData>) return {MinMaxCurveData};
    if (std::is_same_v<Value, PXS::MinMaxGradientData>) return {MinMaxGradientData};
    // Whatever is not listed above lands here. A setter with a new kind of argument needs its own
    // line before this one, or its row is filed under EmissionData.
    return {EmissionData};
}

// Gathers the rows. The overloads of add differ in the setter's argument alone, and the compiler
// prefers the narrower ones for uint32_t and Vec2 to the general one, so the long list need not
// choose between them.
struct Rows {
    // Value is deduced from the setter as it is written, so for one that takes const std::string&
    // it is that reference type. decay_t cuts it down to std::string, which typesOf knows.
    template <class Class, class Value>
    void add(std::string_view name, void (Class::*set)(Value)) {
        addFor<std::decay_t<Value>>(name, set);
    }
    // typesOf has no line for uint32_t, so the row is registered as int and the number converted
    // on its way in: 7 stays 7, while -1 reaches the setter as 4294967295.
    template <class Class>
    void add(std::string_view name, void (Class::*set)(uint32_t)) {
        addFor<int>(name, [set](Class& system, int number) { (system.*set)(uint32_t(number)); });
    }
    // Vec2 has no line in typesOf either. The row asks for a FloatPair, which comes as FloatXY,
    // and the pair {1.5, 2} is handed on as the vector (1.5, 2).
    template <class Class>
    void add(std::string_view name, void (Class::*set)(engine::Vec2)) {
        addFor<FloatPair>(name, [set](Class& system, FloatPair pair) { (system.*set)({pair[0], pair[1]}); });
    }
    template <class Value, class Setter>
    void addFor(std::string_view name, Setter set) {
        // One setter may serve two rows, so it is copied into each and not moved.
        for (const PropertyType type : typesOf<Value>()) setters.emplace_back(type, name, set);
    }

    // These rows spell out their types, as typesOf has no line for frames, textures or blend
    // functions. They are in the list before the first call of add.
    std::vector<PropertySetter> setters{{SpriteFrame, "displayFrame", &System::setDisplayFrame},
                                        {Texture, "texture", &System::setTexture},
                                        {BlendFunc, "blendFunc", &System::setBlendFunc}};
};

// The strings are the names used in scene files, so renaming one cuts off the files that use it.
// The setter beside each name decides by its signature which property types are accepted; changing
// a setter's argument type in the particle system therefore changes which values reach it, without
// any change here.
std::vector<PropertySetter> particleSystemSetters() {
    Rows rows;
    rows.add("PositionZ", &System::setPositionZ);
    rows.add("Rotation3D", &System::setRotation3D);
    rows.add("LengthInSec", &System::setLengthInSec);
    rows.add("StartDelay", &System::setStartDelay);
    rows.add("Speed", &System::setSpeed);
    rows.add("RandomSeed", &System::setRandomSeed);
    rows.add("Looping", &System::setLooping);
    rows.add("Prewarm", &System::setPrewarm);
    rows.add("ScalingMode", &System::setScalingMode);
    rows.add("PlayOnAwake", &System::setPlayOnAwake);
    rows.add("UseLocalSpace", &System::setUseLocalSpace);
    rows.add("InitialModuleLifetime", &System::setInitialModuleLifetime);
    rows.add("InitialModuleSpeed", &System::setInitialModuleSpeed);
    rows.add("InitialModuleSize", &System::setInitialModuleSize);
    rows.add("InitialModuleRotation", &System::setInitialModuleRotation);
    rows.add("InitialModuleColor", &System::setInitialModuleColor);
    rows.add("InitialModuleGravityModifier", &System::setInitialModuleGravityModifier);
    rows.add("InitialModuleInheritVelocity", &System::setInitialModuleInheritVelocity);
    rows.add("InitialModuleMaxNumParticles", &System::setInitialModuleMaxNumParticles);
    rows.add("EmissionModuleEnabled", &System::setEmissionModuleEnabled);
    rows.add("EmissionModuleType", &System::setEmissionModuleType);
    rows.add("EmissionModuleRate", &System::setEmissionModuleRate);
    // Name and setter differ here: the scene file's name has no "Data" at its end.
    rows.add("EmissionModuleBurst", &System::setEmissionModuleBurstData);
    rows.add("ShapeModuleEnabled", &System::setShapeModuleEnabled);
    rows.add("ShapeModuleType", &System::setShapeModuleType);
    rows.add("ShapeModuleRadius", &System::setShapeModuleRadius);
    rows.add("ShapeModuleRadiusThickness", &System::setShapeModuleRadiusThickness);
    rows.add("ShapeModuleBurstSpread", &System::setShapeModuleBurstSpread);
    rows.add("ShapeModuleSpreadSpaceThickness", &System::setShapeModuleSpreadSpaceThickness);
    rows.add("ShapeModuleAngle", &System::setShapeModuleAngle);
    rows.add("ShapeModuleLength", &System::setShapeModuleLength);
    rows.add("ShapeModuleArc", &System::setShapeModuleArc);
    rows.add("ShapeModuleBoxX", &System::setShapeModuleBoxX);
    rows.add("ShapeModuleBoxY", &System::setShapeModuleBoxY);
    rows.add("ShapeModuleBoxZ", &System::setShapeModuleBoxZ);
    rows.add("ShapeModuleRandomDirection", &System::setShapeModuleRandomDirection);
    rows.add("VelocityModuleEnabled", &System::setVelocityModuleEnabled);
    rows.add("VelocityModuleXCurve", &System::setVelocityModuleXCurve);
    rows.add("VelocityModuleYCurve", &System::setVelocityModuleYCurve);
    rows.add("VelocityModuleZCurve", &System::setVelocityModuleZCurve);
    rows.add("VelocityModuleInWorldSpace", &System::setVelocityModuleInWorldSpace);
    rows.add("ClampVelocityModuleEnabled", &System::setClampVelocityModuleEnabled);
    rows.add("ClampVelocityModuleXCurve", &System::setClampVelocityModuleXCurve);
    rows.add("ClampVelocityModuleYCurve", &System::setClampVelocityModuleYCurve);
    rows.add("ClampVelocityModuleZCurve", &System::setClampVelocityModuleZCurve);
    rows.add("ClampVelocityModuleMagnitude", &System::setClampVelocityModuleMagnitude);
    rows.add("ClampVelocityModuleDrag", &System::setClampVelocityModuleDrag);
    rows.add("ClampVelocityModuleInWorldSpace", &System::setClampVelocityModuleInWorldSpace);
    rows.add("ClampVelocityModuleSeparateAxis", &System::setClampVelocityModuleSeparateAxis);
    rows.add("ClampVelocityModuleMultiplyDragByParticleSize",
             &System::setClampVelocityModuleMultiplyDragByParticleSize);
    rows.add("ClampVelocityModuleMultiplyDragByParticleVelocity",
             &System::setClampVelocityModuleMultiplyDragByParticleVelocity);
    rows.add("ClampVelocityModuleDampen", &System::setClampVelocityModuleDampen);
    rows.add("ForceModuleEnabled", &System::setForceModuleEnabled);
    rows.add("ForceModuleXCurve", &System::setForceModuleXCurve);
    rows.add("ForceModuleYCurve", &System::setForceModuleYCurve);
    rows.add("ForceModuleZCurve", &System::setForceModuleZCurve);
    rows.add("ForceModuleInWorldSpace", &System::setForceModuleInWorldSpace);
    rows.add("ForceModuleRandomizePerFrame", &System::setForceModuleRandomizePerFrame);
    rows.add("ColorModuleEnabled", &System::setColorModuleEnabled);
    rows.add("ColorModuleGradient", &System::setColorModuleGradient);
    rows.add("ColorBySpeedModuleEnabled", &System::setColorBySpeedModuleEnabled);
    rows.add("ColorBySpeedModuleGradient", &System::setColorBySpeedModuleGradient);
    rows.add("ColorBySpeedModuleRange", &System::setColorBySpeedModuleRange);
    rows.add("SizeModuleEnabled", &System::setSizeModuleEnabled);
    rows.add("SizeModuleCurve", &System::setSizeModuleCurve);
    rows.add("SizeBySpeedModuleEnabled", &System::setSizeBySpeedModuleEnabled);
    rows.add("SizeBySpeedModuleCurve", &System::setSizeBySpeedModuleCurve);
    rows.add("SizeBySpeedModuleRange", &System::setSizeBySpeedModuleRange);
    rows.add("RotationModuleEnabled", &System::setRotationModuleEnabled);
    rows.add("RotationModuleRate", &System::setRotationModuleRate);
    rows.add("RotationBySpeedModuleEnabled", &System::setRotationBySpeedModuleEnabled);
    rows.add("RotationBySpeedModuleCurve", &System::setRotationBySpeedModuleCurve);
    rows.add("RotationBySpeedModuleRange", &System::setRotationBySpeedModuleRange);
    rows.add("ExternalForcesModuleEnabled", &System::setExternalForcesModuleEnabled);
    rows.add("ExternalForcesModuleMultiplier", &System::setExternalForcesModuleMultiplier);
    rows.add("SubEmitterModuleEnabled", &System::setSubEmitterModuleEnabled);
    rows.add("SubEmitterModuleSubEmitterType", &System::setSubEmitterModuleSubEmitterType);
    rows.add("SubEmitterModuleInheritColor", &System::setSubEmitterModuleInheritColor);
    rows.add("SubEmitterModuleInheritSize", &System::setSubEmitterModuleInheritSize);
    rows.add("SubEmitterModuleInheritRotation", &System::setSubEmitterModuleInheritRotation);
    rows.add("SubEmitterModuleInheritLifetime", &System::setSubEmitterModuleInheritLifetime);
    rows.add("SubEmitterModuleInheritDuration", &System::setSubEmitterModuleInheritDuration);
    rows.add("UVModuleEnabled", &System::setUVModuleEnabled);
    rows.add("UVModuleCurve", &System::setUVModuleCurve);
    rows.add("UVModuleTilesX", &System::setUVModuleTilesX);
    rows.add("UVModuleTilesY", &System::setUVModuleTilesY);
    rows.add("UVModuleAnimationType", &System::setUVModuleAnimationType);
    rows.add("UVModuleRowIndex", &System::setUVModuleRowIndex);
    rows.add("UVModuleCycles", &System::setUVModuleCycles);
    rows.add("UVModuleRandomRow", &System::setUVModuleRandomRow);
    rows.add("UVModuleMode", &System::setUVModuleMode);
    rows.add("UVModuleFrameNamePrefix", &System::setUVModuleFrameNamePrefix);
    rows.add("UVModuleFrameStartIndex", &System::setUVModuleFrameStartIndex);
    rows.add("UVModuleFrameEndIndex", &System::setUVModuleFrameEndIndex);
    rows.add("UVModuleFrameCount", &System::setUVModuleFrameCount);
    rows.add("RendererOrthographic", &System::setRendererOrthographic);
    rows.add("RendererScale", &System::setRendererScale);
    rows.add("RendererRenderMode", &System::setRendererRenderMode);
    rows.add("RendererSortMode", &System::setRendererSortMode);
    rows.add("RendererMaxParticleSize", &System::setRendererMaxParticleSize);
    rows.add("RendererCameraVelocityScale", &System::setRendererCameraVelocityScale);
    rows.add("RendererVelocityScale", &System::setRendererVelocityScale);
    rows.add("RendererLengthScale", &System::setRendererLengthScale);
    rows.add("RendererSortingFudge", &System::setRendererSortingFudge);
    rows.add("RendererNormalDirection", &System::setRendererNormalDirection);
    // Unlike its neighbours, this name starts with a small letter.
    rows.add("useMaterialFile", &System::setUseMaterialFile);
    rows.add("MaterialFile", &System::setMaterialFile);
    // The vector is a member of a local object, which a plain return would copy; std::move hands
    // it over instead.
    return std::move(rows.setters);
}

}  // namespace

engine::Node* RParticleSystemLoader::createNode(engine::Node*, VORNReader*) {
    return System::create();
}

const PropertyTable& RParticleSystemLoader::getProperties() const {
    // particleSystemSetters runs once, however many systems are loaded. NodeLoader:: keeps the
    // call from being virtual, which would lead back here before the table exists.
    static const PropertyTable s_particleSystemSetters(&NodeLoader::getProperties(), particleSystemSetters());
    return s_particleSystemSetters;
}

// This holds for each labeled integer the loader is given, including names that come from
// NodeLoader's table. The int setters above have an Integer row beside the IntegerLabeled one, and
// it is the Integer row this path relies on.
void RParticleSystemLoader::onHandlePropTypeIntegerLabeled(const PropertyPlace& place, int number) {
    onHandlePropTypeInteger(place, number);
}

void RParticleSystemLoader::onMissingPicture(const std::string& name) const {
    // The name is logged and control goes back to the caller; nothing is thrown here.
    base::log::warning("particles", "There is no picture \"%s\".", name.c_str());
}

}  // namespace drovik
