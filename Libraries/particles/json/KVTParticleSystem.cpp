/*
 * Builds an effect from JSON text or a file and keeps its modules. Both ways in meet in
 * `initWithJson`, which parses the text, reads the look, makes room for the particles, reads the
 * emitter and at last sets up the modules; later steps lean on what earlier ones have stored.
 * Modules are owned by the system in a map with one place for each flag, and are found again by
 * that flag.
 */
#include "particles/json/KVTParticleSystem.h"

#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"
#include "json/Value.h"

namespace vornutils {

namespace {

// The text stays in a static map for the rest of the run, so later changes to the file are not
// seen. The returned reference stays good while other files are added, because a `std::map` does
// not move its entries.
const std::string& readOnce(const std::string& file) {
    static std::map<std::string, std::string> texts;
    const auto [place, isNew] = texts.try_emplace(file);
    // `try_emplace` has already put in an empty text. It is filled only the first time, so a file
    // that could not be read is not tried again.
    if (isNew) place->second = engine::Files::get().readText(file);
    return place->second;
}

// The frame name is empty when the texture is a whole file, and the texture is null when nothing
// was found.
struct Picture {
    engine::Texture* texture = nullptr;
    std::string frameName;
};

/// A file comes before a frame of the same name.
Picture findPicture(const std::string& name) {
    if (name.empty()) return {};
    if (engine::Files::get().isFile(name)) return {engine::TextureCache::get().addImage(name)};
    if (const auto* frame = engine::SpriteFrameCache::get().getFrame(name)) return {frame->getTexture(), name};
    base::log::warning("particles", "There is no picture \"%s\".", name.c_str());
    return {};
}

}  // namespace

KVTParticleSystem* KVTParticleSystem::createWithJsonString(const std::string& text) {
    return engine::create<KVTParticleSystem>(&KVTParticleSystem::initWithJsonString, text);
}

KVTParticleSystem* KVTParticleSystem::createWithJsonFile(const std::string& file) {
    return engine::create<KVTParticleSystem>(&KVTParticleSystem::initWithJsonFile, file);
}

bool KVTParticleSystem::initWithJsonString(const std::string& text) {
    return initWithJson(text, "An effect");
}

bool KVTParticleSystem::initWithJsonFile(const std::string& file) {
    return initWithJson(readOnce(file), "The effect \"" + file + "\"");
}

bool KVTParticleSystem::initWithJson(const std::string& text, const std::string& name) {
    std::string error;
    const json::Value file = json::parse(text, &error);
    if (!error.empty()) {
        // An empty text also fails to parse, but the log then speaks of the file and not of JSON:
        // The effect "a.json" is missing or empty.
        const std::string fault = text.empty() ? "missing or empty." : "no JSON: " + error;
        base::log::warning("particles", "%s is %s", name.c_str(), fault.c_str());
        return false;
    }
    // Must come before `initWithTotalParticles`, since the drawing subclass overrides that to
    // choose its shader from these settings.
    _settings.readLook(file);
    if (const int total = file["maxParticles"].asInt(); !initWithTotalParticles(total)) {
        base::log::warning("particles", "%s can't have %d particles.", name.c_str(), total);
        return false;
    }
    // Must come after it, since the emission rate is worked out from the total.
    _settings.readEmitter(file, getParameters());
    _windPhase = 0;
    setBlendFunc({uint32_t(file["blendFuncSource"].asInt()), uint32_t(file["blendFuncDestination"].asInt())});
    readModules(file);
    return true;
}

void KVTParticleSystem::readModules(const json::Value& file) {
    const Picture picture = findPicture(_settings.mainTexture);
    // A set of bits, so one file may ask for several modules.
    const int flags = file["moduleFlag"].asInt();
    if (flags & int(ParticleSystemModuleFlag::TextureSheetAnimation)) {
        auto sheet = std::make_unique<TextureSheetAnimationModule>();
        sheet->read(file);
        // The texture and frame name are handed over before the module is enabled, because
        // enabling cuts the frames from them.
        sheet->texture = picture.texture;
        sheet->frameName = picture.frameName;
        addModule(std::move(sheet));
    }
    if (flags & int(ParticleSystemModuleFlag::Noise)) {
        auto noise = std::make_unique<NoiseModule>();
        noise->read(file);
        addModule(std::move(noise));
    }
    // Runs over the whole map, so modules added before the JSON was read are enabled here too.
    for (const auto& [flag, module] : _modules) {
        module->enabled = true;
        module->onEnable(true);
    }
}

void KVTParticleSystem::addModule(std::unique_ptr<ParticleSystemModule>&& module) {
    // The pointer is moved from only further down, so a refused module is still in the caller's
    // hands.
    if (!module || _modules.contains(module->flag)) return;
    module->owner = this;
    const ParticleSystemModuleFlag flag = module->flag;
    _modules[flag] = std::move(module);
}

ParticleSystemModule* KVTParticleSystem::getModule(ParticleSystemModuleFlag flag) const {
    const auto found = _modules.find(flag);
    return found == _modules.end() ? nullptr : found->second.get();
}

// The cast also gives null when a module of another class was added under this flag.
const TextureSheetAnimationModule* KVTParticleSystem::getSheet() const {
    return dynamic_cast<const TextureSheetAnimationModule*>(getModule(ParticleSystemModuleFlag::TextureSheetAnimation));
}

// The value is kept in the settings even while there is no program state to tell.
void KVTParticleSystem::SetColorPower(float power) {
    _settings.colorPower = power;
    if (_programState) _programState->setUniform("color_power", power);
}

}  // namespace vornutils
