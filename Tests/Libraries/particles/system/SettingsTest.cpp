/*
 * Checks how settings reach an effect: from scene text, from the two archives and from setters,
 * including values that are damaged or out of range. Transfer serves both directions, so a writer
 * fills an archive from one system and a reader puts it into another. Bad input has to leave
 * finite quads and a bounded number of log lines. Complaints are taken after the step that causes
 * them, so that each check sees its own lines only.
 */
#include <ctime>
#include <set>

#include "Libraries/particles/system/Effects.h"
#include "particles/archives/Json.h"
#include "particles/archives/StreamedBinary.h"
#include "scene_format/SceneClasses.h"

namespace tests {
namespace {

using testing::ElementsAre, testing::HasSubstr;

// Many modules at once, with a fixed seed, so that two systems with these settings can be compared
// particle by particle.
const std::string Stars =
    "RandomSeed=7 Rotation3D=-90,0,0 RendererScale=100 EmissionModuleRate=40 InitialModuleSpeed=6..9 "
    "InitialModuleGravityModifier=1 ColorModuleEnabled=yes ColorModuleGradient=\"0 #FFFFFF; 0.7 #FFE9A8; 1 #F7A44000\" "
    "SizeModuleEnabled=yes SizeModuleCurve=\"0 0.3 step; 0.2 1 smooth; 1 0\" ShapeModuleArc=90";

// Two systems with equal text have equal archived settings, which lets tests compare them without
// naming fields.
std::string textOf(RParticleSystem* system) {
    JsonWrite writer;
    system->Transfer(writer);
    return writer.TakeText();
}

// The sum is enough for the test, because one infinite or undefined part makes the whole sum so.
void expectFinite(std::span<const Quad> quads) {
    for (const Quad& quad : quads)
        ASSERT_TRUE(std::isfinite(glm::length(quad.topLeft.position) + quad.topLeft.u + quad.topLeft.v));
}

/// What no archive keeps is added by hand.
std::string allOf(RParticleSystem* s) {
    const ParticleModules& m = s->GetModules();
    std::ostringstream text;
    text << s->getPositionZ() << s->getRotation3D().y << s->GetReadOnlyState().scalingMode << m.shape.arc
         << m.shape.burstSpread << m.shape.spreadSpaceThickness << m.subEmitter.inheritFlags << m.uv.mode
         << m.uv.frameNamePrefix << m.uv.frameStartIndex << m.uv.frameEndIndex << s->getRendererOrthographic();
    return text.str() + textOf(s);
}

// Sets one property at a time and expects a description that was not seen before. A property that
// reaches no field gives the usual description, and two that write the same value to the same
// field give equal ones; both make the insert fail.
TEST_F(Effects, EachPropertyReachesAFieldOfItsOwn) {
    using namespace drovik::VORNNodeProperty;
    // One value for each type, chosen to differ from the defaults. Types without an entry are
    // passed over, except Check, which is handled in the loop.
    const std::map<PropertyType, std::string> values = {{Float, "0.37"},
                                                        {Integer, "3"},
                                                        {IntegerLabeled, "1"},
                                                        {FloatXY, "2,3"},
                                                        {FloatXYZ, "1,2,3"},
                                                        {String, "a"},
                                                        {PropertyType::MinMaxCurveData, "0.37"},
                                                        {PropertyType::MinMaxGradientData, "#123456"},
                                                        {PropertyType::EmissionData, "\"0 1\""}};
    const std::string usual = allOf(effect(""));
    std::set<std::string> seen{usual};
    for (const auto& property : scene_format::findSceneClass("RParticleSystem")->properties) {
        const std::string name(property.name);
        if (name == "UVModuleFrameCount" || name == "useMaterialFile" ||
            (property.type != Check && !values.contains(property.type)))
            continue;
        std::string changed = allOf(effect(name + "=" + (property.type == Check ? "yes" : values.at(property.type))));
        // A switch that is on by default shows no change with yes, so it is tried with no.
        if (changed == usual) changed = allOf(effect(name + "=no"));
        EXPECT_TRUE(seen.insert(changed).second) << name;
    }
    // One for the usual description and 104 for the properties. The number catches properties that
    // the loop has silently passed over, and must be raised when a new one is added.
    EXPECT_EQ(seen.size(), 1u + 104);
}

TEST_F(Effects, BothArchivesGiveTheSameParticles) {
    StreamedBinaryWrite bytes;
    effect(Stars)->Transfer(bytes);
    StreamedBinaryRead fromBytes(bytes.GetBytes());
    JsonRead fromText(textOf(effect(Stars)));
    // The copies get their rotation from the text, since the archives do not carry it and the
    // particles would otherwise fly another way.
    RParticleSystem* systems[] = {effect(Stars), effect("Rotation3D=-90,0,0"), effect("Rotation3D=-90,0,0")};
    systems[1]->Transfer(fromBytes);
    systems[2]->Transfer(fromText);
    // The systems restart together, so that the same seed and the same frames give the same
    // particles.
    for (RParticleSystem* system : systems) system->ClearAndPlayTree();
    frames(40);
    const auto expected = std::as_bytes(quadsOf(systems[0]));
    // Two empty spans would be equal too, so there must be particles: 40 frames at 40 a second
    // make about 26.
    ASSERT_GT(systems[0]->GetParticleCount(), 20u);
    for (RParticleSystem* copy : {systems[1], systems[2]}) {
        EXPECT_TRUE(std::ranges::equal(std::as_bytes(quadsOf(copy)), expected));
        // Stars asks for an arc of 90, but the copies still have 360, so the arc is not archived
        // either. The particles agree nevertheless.
        EXPECT_EQ(copy->GetModules().shape.arc, 360);
    }
}

TEST_F(Effects, AnArchiveThatIsCutOffOrWrongReadsAsZeros) {
    StreamedBinaryWrite writer;
    auto* system = effect(Stars);
    system->Transfer(writer);
    // As 23 is odd, the cuts fall in turn on each offset within a word of four bytes, inside
    // values as well as between them. Size 0 is the empty archive.
    for (size_t size = 0; size < writer.GetBytes().size(); size += 23) {
        StreamedBinaryRead reader(std::span(writer.GetBytes()).first(size));
        system->Transfer(reader);
        // However many values are missing after the cut, only one line may be logged.
        EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("ends early")));
        step(system, 0.1f);
        expectFinite(quadsOf(system));
    }
    // A word for a number, a number for a module and a number for a curve key are read without a
    // complaint; only the nine bursts, of which four fit, cost a line.
    JsonRead wrong(
        R"({"speed": "fast", "SizeModule": 3, "EmissionModule": {"m_BurstCount": 9, "rate": {"maxCurve": {"m_Curve": [1]}}}})");
    system->Transfer(wrong);
    // The old speed must not survive: a value of the wrong kind reads as 0.
    EXPECT_EQ(system->GetReadOnlyState().speed, 0);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("4 of 9 bursts")));
}

// Each hostile text follows the common settings and so overrides them where both name a property.
TEST_F(Effects, HostileValuesStayFiniteAndHoldNoFrame) {
    const std::string all =
        "EmissionModuleRate=90 UVModuleEnabled=yes SizeBySpeedModuleEnabled=yes ClampVelocityModuleEnabled=yes "
        "SizeModuleEnabled=yes SizeModuleCurve=\"0 1; 1 0\" VelocityModuleEnabled=yes ";
    for (const char* hostile :
         {"InitialModuleLifetime=0 EmissionModuleBurst=\"0.09 9\"",
          "UVModuleTilesX=0 UVModuleTilesY=-3 UVModuleAnimationType=row",
          "UVModuleTilesX=2000000000 UVModuleTilesY=2000000000", "InitialModuleMaxNumParticles=-5", "RendererScale=0",
          "LengthInSec=0", "LengthInSec=0 EmissionModuleType=distance", "SizeBySpeedModuleRange=0,0",
          "ClampVelocityModuleDampen=7", "scale=0", "Speed=1e30", "ShapeModuleType=arc ShapeModuleRadiusThickness=4",
          "ShapeModuleType=sphere ShapeModuleRadiusThickness=4", "EmissionModuleRate=1e30",
          "Speed=1e30 EmissionModuleRate=1e30 InitialModuleMaxNumParticles=90000",
          "VelocityModuleXCurve=\"0 0; 0.1 1; 0.2 0; 0.3 1; 0.4 0; 0.5 1; 0.6 0; 0.7 1; 0.8 0; 0.9 1; 1 0\""}) {
        SCOPED_TRACE(hostile);
        auto* system = effect(all + hostile);
        // Processor time is measured, so a busy machine does not fail the test. The limit catches
        // loops whose length grows with a rate or speed of 1e30.
        const std::clock_t began = std::clock();
        step(system, 0.1f);
        EXPECT_LT(std::clock() - began, 10 * CLOCKS_PER_SEC);
        expectFinite(quadsOf(system));
    }
    auto* system = effect(all);
    // A setter can also pass a state with two scalars and nothing in its curves.
    system->setInitialModuleSpeed({MinMaxCurveState::TwoScalars, 1, {}, {}});
    step(system, 0.1f);
    expectFinite(quadsOf(system));
}

TEST_F(Effects, WhatIsTooManyOrMissingCostsOneLine) {
    auto* system = effect(One + sub("a", "EmissionModuleRate=60") + sub("b", "EmissionModuleRate=60") +
                          sub("c", "EmissionModuleRate=60"));
    frames(10);
    // Two sub-emitters of the birth kind are accepted. The third stays in the tree but emits
    // nothing.
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("2 of 3 birth")));
    EXPECT_TRUE(child(system, 1)->GetParticleCount() && !child(system, 2)->GetParticleCount());

    PXS::MinMaxGradientData colors;
    colors.maxGradient.colorKeys.resize(10);
    colors.maxGradient.alphaKeys.resize(10);
    system->setColorModuleGradient(colors);
    // Colour and alpha keys are both cut from 10 to 8, and still there is only one complaint.
    EXPECT_EQ(system->getColorModuleGradient().maxGradient.colorKeys.size(), 8u);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("8 of 10")));

    effect("useMaterialFile=yes MaterialFile=no.material");
    // More than a second of frames, so that a complaint repeated in each frame, or once a second,
    // would show.
    frames(70);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("no.material")));
    effect("displayFrame=no.png");
    frames(70);
    EXPECT_THAT(takeComplaints(), ElementsAre(HasSubstr("no.png")));
}

}  // namespace
}  // namespace tests
