/*
 * Fills quad particle systems with the values of a scene file. Small helpers each build one table
 * row: a property type, a name and a function that writes into the system's parameters. The base
 * table covers emission, motion, colours and a plain texture, and the quad loader lays a table
 * over it that takes the picture as a sprite frame. Both ways also store a key for the picture,
 * together with the reader's plist.
 */
#include "drovik/loaders/kinds/ParticleLoaders.h"

#include "base/Log.h"
#include "drovik/reader/VORNReader.h"
#include "engine/particles/ParticleSystemQuad.h"

namespace drovik {

using namespace VORNNodeProperty;
using engine::ParticleNode, engine::ParticleParameters;

namespace {

// The row keeps a pointer to the member and not to a system, so one row serves whichever system is
// handed in.
PropertySetter numberSetter(std::string_view name, float ParticleParameters::*member) {
    return {Float, name, [member](ParticleNode& system, float number) { system.getParameters().*member = number; }};
}

// Finds its target by the row's own name. The result of findPair is used unchecked, so the name
// must be one it knows, and it is kept as a view, so it must outlive the table, as a literal does.
// For "life", 2 and 0.5 are stored as (2, 0.5).
PropertySetter pairSetter(std::string_view name) {
    return {FloatVar, name, [name](ParticleNode& system, FloatPair pair) {
                *system.getParameters().findPair(name) = {pair[0], pair[1]};
            }};
}

PropertySetter pointSetter(std::string_view name) {
    return {Point, name,
            [name](ParticleNode& system, engine::Vec2 point) { *system.getParameters().findPair(name) = point; }};
}

PropertySetter colorSetter(std::string_view name, engine::Color4F ParticleParameters::*color,
                           engine::Color4F ParticleParameters::*variance) {
    return {Color4FVar, name, [color, variance](ParticleNode& system, const ColorWithVariance& colors) {
                // The base colour comes first in the list, its variance second.
                system.getParameters().*color = colors[0];
                system.getParameters().*variance = colors[1];
            }};
}

void setTexture(ParticleNode& system, engine::Texture* texture, VORNReader& reader) {
    // Without a texture the system keeps the picture and key it had.
    if (!texture) {
        base::log::error("scene", "KVTCCParticleSystemQuadLoader得到一个空的Texture2D");
        return;
    }
    system.setTexture(texture);
    system.setParticlyKeyInfo(false, texture->getPath(), reader.getPlist());
}

}  // namespace

const PropertyTable& ParticleNodeLoader::getProperties() const {
    // Built on the first call, then shared. The qualified call to the parent is not virtual; a
    // virtual one would come back here while the table is still being built.
    static const PropertyTable table(
        &NodeLoader::getProperties(),
        {
            {IntegerLabeled, "emitterMode",
             [](ParticleNode& system, int mode) { system.getParameters().mode = ParticleParameters::Mode(mode); }},
            {IntegerLabeled, "positionType",
             [](ParticleNode& system, int type) {
                 system.getParameters().positionType = ParticleParameters::PositionType(type);
             }},
            pointSetter("posVar"),
            pointSetter("gravity"),
            numberSetter("emissionRate", &ParticleParameters::emissionRate),
            numberSetter("duration", &ParticleParameters::duration),
            {Integer, "totalParticles", &ParticleNode::setTotalParticles},
            pairSetter("life"),
            pairSetter("startSize"),
            pairSetter("endSize"),
            pairSetter("startSpin"),
            pairSetter("endSpin"),
            pairSetter("angle"),
            pairSetter("speed"),
            pairSetter("tangentialAccel"),
            pairSetter("radialAccel"),
            pairSetter("startRadius"),
            pairSetter("endRadius"),
            pairSetter("rotatePerSecond"),
            colorSetter("startColor", &ParticleParameters::startColor, &ParticleParameters::startColorVariance),
            colorSetter("endColor", &ParticleParameters::endColor, &ParticleParameters::endColorVariance),
            {Check, "emitFirstFrameEnabled", &ParticleNode::setEmitFirstFrameEnabled},
            {BlendFunc, "blendFunc", &ParticleNode::setBlendFunc},
            {Texture, "texture",
             [](ParticleNode& system, engine::Texture* texture, VORNReader& reader) {
                 setTexture(system, texture, reader);
             }},
        });
    return table;
}

engine::Node* ParticleSystemQuadLoader::createNode(engine::Node*, VORNReader*) {
    return engine::ParticleSystemQuad::create();
}

/// The name of a picture usually arrives as a frame.
const PropertyTable& ParticleSystemQuadLoader::getProperties() const {
    // The base has a "texture" row for the type Texture; this one has the same name but takes a
    // SpriteFrame.
    static const PropertyTable table(
        &ParticleNodeLoader::getProperties(),
        {{SpriteFrame, "texture", [](ParticleNode& system, engine::SpriteFrame* frame, VORNReader& reader) {
              if (!frame) return;
              system.setParticlyKeyInfo(!frame->getName().empty(), frame->getName(), reader.getPlist());
              // A frame can be a turned or trimmed piece of a larger texture, so its geometry goes
              // along.
              system.setTextureWithRect(frame->getTexture(), frame->getRect(), frame->isRotated(), frame->getOffset(),
                                        frame->getOriginalSize());
          }}});
    return table;
}

}  // namespace drovik
