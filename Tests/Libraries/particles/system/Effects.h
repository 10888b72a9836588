#pragma once

#include <gmock/gmock.h>

#include "Support/Scenes/Scenes.h"
#include "Support/Stage.h"
#include "particles/system/RParticleSystem.h"

namespace tests {

using namespace PXS;

/// Effects of scene texts. Of a property that is written twice, the later one holds.
struct Effects : DrawnStage {
    Effects() { useContent(); }

    /// One particle that stands at the origin for ten seconds.
    const std::string One =
        "ShapeModuleEnabled=no EmissionModuleRate=0 EmissionModuleBurst=\"0 1\" InitialModuleSpeed=0 "
        "InitialModuleRotation=0 InitialModuleLifetime=10 LengthInSec=20 ";

    RParticleSystem* effect(const std::string& properties) {
        const std::string name = "effect" + std::to_string(++_scenes);
        writeScene(dataFolder(), name, "RParticleSystem displayFrame=unknown.png " + properties + "\n");
        return dynamic_cast<RParticleSystem*>(load(name));
    }
    /// A line for a child of the line above.
    std::string sub(const std::string& name, const std::string& properties, size_t depth = 1) const {
        return "\n" + std::string(2 * depth, ' ') + name +
               ": RParticleSystem PlayOnAwake=no SubEmitterModuleEnabled=yes " + properties;
    }
    static RParticleSystem* child(Node* parent, size_t index = 0) {
        return dynamic_cast<RParticleSystem*>(parent->getChildren().at(index).get());
    }

    /// A step of one system, without the manager.
    static void step(RParticleSystem* system, float dt, bool closedForm = false) {
        system->Update0(dt);
        system->Update1(dt, false, closedForm);
        system->Update2();
    }
    static std::span<const Quad> quadsOf(RParticleSystem* system) { return system->GetRenderer().Render(*system); }

private:
    int _scenes = 0;
};

MATCHER_P2(IsNear, expected, tolerance, "") {
    *result_listener << arg.x << ", " << arg.y << ", " << arg.z;
    return glm::distance(arg, expected) <= tolerance;
}

}  // namespace tests
