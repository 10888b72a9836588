// Effects of the JSON files in Content/demos/gallery/.
#include "Gallery/Page.h"
#include "engine/sprites/ColorLayer.h"
#include "particles/json/KVTParticleSystemQuad.h"

namespace gallery {

/// Each file's effect at its place, in the night.
static Page effects(int order, const char* title, std::vector<std::pair<std::string, Vec2>> places) {
    const auto build = [places](Node& card) {
        Node* night = ColorLayer::create({43, 47, 84}, 232, 144);
        night->setPosition(-116, -72);
        card.addChild(night);
        for (const auto& [name, place] : places) {
            auto* effect = vornutils::KVTParticleSystemQuad::createWithJsonFile("gallery/" + name + ".json");
            effect->setPosition(place);
            if (vornutils::ClightSprite* light = effect->getLightSprite()) {
                light->setPosition(-200, 300);
                light->lightHeight = 200;
            }
            card.addChild(effect);
        }
    };
    return Page({.order = order, .title = title, .build = build});
}

static const Page pages[] = {
    effects(146, "Snow and smoke", {{"snow", {-64, 64}}, {"smoke", {58, -58}}}),
    effects(147, "Effect shaders", {{"masked", {-72, -40}}, {"bent", {0, -40}}, {"lit", {72, -40}}}),
};

}  // namespace gallery
