// Particle systems as property lists describe them.

#include "base/Log.h"
#include "base/Packing.h"
#include "engine/files/Files.h"
#include "engine/files/PropertyList.h"
#include "engine/particles/ParticleNode.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

namespace engine {

namespace {

/// The part up to and including the last "/".
std::string_view folderOf(std::string_view path) {
    // Without a slash, `rfind` gives npos, and npos + 1 wraps to 0, so the folder is empty.
    // "fx/fire.plist" gives "fx/".
    return path.substr(0, path.rfind('/') + 1);
}

/// "startColor" as the four numbers "startColorRed" to "startColorAlpha".
Color4F readColor(const Value& from, const std::string& name) {
    return {from[name + "Red"].asFloat(), from[name + "Green"].asFloat(), from[name + "Blue"].asFloat(),
            from[name + "Alpha"].asFloat()};
}

// Fills in what both movement modes share. The parameters must already hold their total, because
// the emission rate at the end is worked out from it.
void readLook(ParticleParameters& p, const Value& from) {
    const auto pair = [&](std::string_view value, std::string_view variance) {
        return Vec2(from[value].asFloat(), from[variance].asFloat());
    };
    p.angle = pair("angle", "angleVariance");
    p.duration = from["duration"].asFloat();
    p.startColor = readColor(from, "startColor");
    p.startColorVariance = readColor(from, "startColorVariance");
    p.endColor = readColor(from, "finishColor");
    p.endColorVariance = readColor(from, "finishColorVariance");
    p.startSize = pair("startParticleSize", "startParticleSizeVariance");
    p.endSize = pair("finishParticleSize", "finishParticleSizeVariance");
    p.positionVariance = pair("sourcePositionVariancex", "sourcePositionVariancey");
    p.startSpin = pair("rotationStart", "rotationStartVariance");
    p.endSpin = pair("rotationEnd", "rotationEndVariance");
    p.life = pair("particleLifespan", "particleLifespanVariance");
    // Comes after `life` is read, since the rate is total divided by life: 100 particles that live
    // 2 seconds give 50 a second.
    p.emissionRate = p.getFullRate();
}

/// False for an emitter type that there isn't.
bool readMovement(ParticleParameters& p, const Value& from) {
    // A list with a config name has its radii and rotation read as whole numbers. Their variances
    // keep their fractions, and gravity mode takes no notice of it.
    const bool whole = !from["configName"].asString().empty();
    const auto pair = [&](std::string_view value, std::string_view variance, bool cut = false) {
        return Vec2(cut ? float(from[value].asInt()) : from[value].asFloat(), from[variance].asFloat());
    };
    switch (from["emitterType"].asInt()) {
        case ParticleParameters::Gravity:
            p.mode = ParticleParameters::Gravity;
            p.gravity = pair("gravityx", "gravityy");
            p.speed = pair("speed", "speedVariance");
            p.radialAccel = pair("radialAcceleration", "radialAccelVariance");
            p.tangentialAccel = pair("tangentialAcceleration", "tangentialAccelVariance");
            p.rotationIsDirection = from["rotationIsDir"].asBool();
            return true;
        case ParticleParameters::Radius:
            p.mode = ParticleParameters::Radius;
            p.startRadius = pair("maxRadius", "maxRadiusVariance", whole);
            p.endRadius = pair("minRadius", "minRadiusVariance", whole);
            p.rotatePerSecond = pair("rotatePerSecond", "rotatePerSecondVariance", whole);
            return true;
        default:
            return false;
    }
}

/// Where the picture lies when the particles were asked for from `folder`.
std::string findPicture(const std::string& name, std::string_view folder) {
    // With a folder given, the picture's own folder is cut off and replaced: "art/dot.png" asked
    // for from "fx/" becomes "fx/dot.png". Without a folder, the name stays as it is.
    if (name.empty() || folder.empty()) return name;
    return std::string(folder).append(name, folderOf(name).size(), std::string::npos);
}

/// A picture inside the property list: base 64 of a packed file.
Image unpack(const std::string& text, const std::string& name) {
    const auto packed = base::fromBase64(text);
    // If the text can't be decoded, nothing is inflated. Either failure ends in an empty image,
    // which still goes through the texture cache, so `takePicture` judges success by the texture
    // alone.
    const auto bytes = packed ? base::inflate(*packed) : std::nullopt;
    return bytes ? Image::fromBytes(*bytes, name) : Image();
}

}  // namespace

bool ParticleNode::initWithFile(std::string_view file) {
    // Both names are set before the dictionary is read: the warning about an unknown emitter type
    // and the picture inside the list use them.
    _fileName = file;
    _filePath = Files::get().getFullPath(file);
    return initWithDictionary(readPropertyList(file), folderOf(file));
}

bool ParticleNode::initWithDictionary(const Value& dictionary, std::string_view folder) {
    // Has to come first. It resets mode, position type and blend, which would undo values read
    // earlier, and it sets the total that `readLook` needs for the emission rate.
    if (!initWithTotalParticles(dictionary["maxParticles"].asInt())) return false;
    ParticleParameters& parameters = getParameters();
    readLook(parameters, dictionary);
    if (!readMovement(parameters, dictionary)) {
        base::log::warning("particles", "%s: there is no emitter type %d.", _fileName.c_str(),
                           dictionary["emitterType"].asInt());
        return false;
    }
    const Vec2 source(dictionary["sourcePositionx"].asFloat(), dictionary["sourcePositiony"].asFloat());
    if (_sourcePositionCompatible)
        setPosition(source);
    else
        parameters.sourcePosition = source;
    // Goes straight to the field, before the picture is taken. When a new texture is then set,
    // `updateBlendFunc` may still turn a premultiplied blend into a straight one to suit it.
    _blend = {uint32_t(dictionary["blendFuncSource"].asInt()), uint32_t(dictionary["blendFuncDestination"].asInt())};
    // A system whose parent is its batch ends here: it looks for no picture of its own, and
    // `yFlip` keeps its value.
    if (getBatchNode()) return true;
    _opacityModifiesColor = false;
    // Movement is multiplied by this, so a list without the key must give 1; 0 would hold all
    // particles still.
    parameters.yFlip = dictionary["yCoordFlipped"].isNull() ? 1 : dictionary["yCoordFlipped"].asInt();
    return takePicture(findPicture(dictionary["textureFileName"].asString(), folder),
                       dictionary["textureImageData"].asString());
}

// Tries a sprite frame of that name first, then an image file, and last the picture inside the
// list. The first one found wins, so embedded data is unpacked only when the name leads nowhere.
bool ParticleNode::takePicture(const std::string& name, const std::string& embedded) {
    TextureCache& textures = TextureCache::get();
    if (!name.empty()) {
        if (SpriteFrame* frame = SpriteFrameCache::get().getFrame(name)) {
            setDisplayFrame(frame);
            return true;
        }
        if (Texture* texture = textures.addImage(name)) {
            setTexture(texture);
            return true;
        }
    }
    // A missing picture is no failure: the system keeps the texture it had, perhaps none. Only
    // embedded data that gives no texture makes the result false.
    if (embedded.empty()) return true;
    // The list's path goes before the picture's name, so that pictures of the same name inside
    // different lists are told apart.
    Texture* texture = textures.addImage(unpack(embedded, _fileName), _filePath + name);
    if (texture) setTexture(texture);
    return texture;
}

}  // namespace engine
