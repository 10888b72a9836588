/*
 * Holds the modules of a system by value and passes them through an archive under fixed names.
 * Because each is a plain member, a system reaches a module directly and asks its enabled flag,
 * with no lookup or allocation. Transfer works with any archive type that can transfer a module
 * under a name.
 */
#pragma once

#include "particles/modules/ClampVelocityModule.h"
#include "particles/modules/EmissionModule.h"
#include "particles/modules/InitialModule.h"
#include "particles/modules/LookModules.h"
#include "particles/modules/MotionModules.h"
#include "particles/modules/OutsideModules.h"
#include "particles/modules/RotationModules.h"
#include "particles/modules/ShapeModule.h"
#include "particles/modules/SubModules.h"
#include "particles/modules/UVModule.h"

namespace PXS {

/// Every system has one of each. The first three are enabled at first.
struct ParticleModules {
    InitialModule initial;
    ShapeModule shape;
    EmissionModule emission;
    SizeModule size;
    RotationModule rotation;
    ColorModule color;
    UVModule uv;
    VelocityModule velocity;
    ForceModule force;
    ExternalForcesModule externalForces;
    ClampVelocityModule clampVelocity;
    SizeBySpeedModule sizeBySpeed;
    RotationBySpeedModule rotationBySpeed;
    ColorBySpeedModule colorBySpeed;
    CollisionModule collision;
    SubEmitterModule subEmitter;
    // Transfer leaves this one out, so its values come from code and not from an archive.
    SubModule sub;

    template <class Archive>
    void Transfer(Archive& archive) {
        // The check has to follow the transfer: when an archive fills the module, it sees the
        // values that have just arrived. It runs after writing as well.
        const auto transfer = [&](auto& module, const char* name) {
            archive.Transfer(module, name);
            module.CheckConsistency();
        };
        transfer(initial, "InitialModule");
        transfer(shape, "ShapeModule");
        transfer(emission, "EmissionModule");
        transfer(size, "SizeModule");
        transfer(rotation, "RotationModule");
        transfer(color, "ColorModule");
        transfer(uv, "UVModule");
        transfer(velocity, "VelocityModule");
        transfer(force, "ForceModule");
        transfer(externalForces, "ExternalForcesModule");
        transfer(clampVelocity, "ClampVelocityModule");
        transfer(sizeBySpeed, "SizeBySpeedModule");
        transfer(rotationBySpeed, "RotationBySpeedModule");
        transfer(colorBySpeed, "ColorBySpeedModule");
        transfer(collision, "CollisionModule");
        transfer(subEmitter, "SubEmitterModule");
    }
};

}  // namespace PXS
