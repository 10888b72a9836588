/*
 * Hangs up to three particle effects on a flying star and later puts the star out while its trails
 * fade. A star without the place for trails simply flies without them, and an effect that fails to
 * load is skipped.
 */
#include "ActivityLib/Daily/UI/StarTrails.h"

#include "ActivityLib/Daily/UI/DailyLayer.h"
#include "particles/json/KVTParticleSystemQuad.h"
#include "vorn_utils/QCore/scenes/NodeHelpers.h"

namespace actlib {

void addStarTrails(QCoreLayer* star, const std::string& effects) {
    engine::Node* place = star->getByName("tuoWei");
    for (int i = 0; place && i < 3; ++i) {
        auto* trail = vornutils::KVTParticleSystemQuad::createWithJsonFile(effects + std::to_string(i) + ".json");
        if (!trail) continue;
        trail->setPosition(0, 0);
        // Compares the text, not the pointer, so an equal string from elsewhere works too.
        if (effects == HomeTrails) trail->setPositionType(engine::ParticleParameters::Free);
        place->addChild(trail, i + 1);
    }
}

void putOutStar(QCoreLayer* star) {
    showMember(star, "xingXing", false);
    vornutils::iterateParticles(star, [](engine::ParticleNode* trail) { trail->stop(); });
}

}  // namespace actlib
