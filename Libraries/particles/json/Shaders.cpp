// The shaders that an effect file can name, and what they are told.

#include "base/Log.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/pictures/TextureCache.h"
#include "particles/json/KVTParticleSystemQuad.h"

namespace vornutils {

using engine::Vec2, engine::Vec4;

namespace {

constexpr const char* ShaderNames[] = {nullptr, "fx_alpha", "fx_distort_additive", "efx_normalMapped"};
constexpr uint32_t Repeat = 0x2901;

/// Loaded on first use, unless somebody has put a program of this name into the cache.
engine::Program* findProgram(const std::string& name) {
    engine::ProgramCache& cache = engine::ProgramCache::get();
    if (engine::Program* there = cache.getProgram(name)) return there;
    engine::Program* made = engine::Program::createFromFiles("effects/particle.vsh", "effects/" + name + ".fsh");
    cache.addProgram(made, name);
    if (!made) base::log::warning("particles", "There is no shader \"%s\".", name.c_str());
    return made;
}

}  // namespace

void KVTParticleSystemQuad::UpdateGLProgramState() {
    const int type = _settings.shaderType;
    if (type < EffectSettings::AlphaMasked || type > EffectSettings::NormalMapped) {
        _programState.reset();
        return;
    }
    if (type == EffectSettings::NormalMapped) {  // its light is there even if the shader isn't, as callers move it
        _lightSprite = engine::make<ClightSprite>();
        _lightSprite->init("unknown.png");
        _lightSprite->setPosition(-1000, -1000);
    }
    engine::ProgramState* state = engine::ProgramState::create(findProgram(ShaderNames[type]));
    if (!state) return;
    _programState = state;
    SetColorPower(_settings.colorPower);

    if (const std::string& name = _settings.alphaTexture; !name.empty()) {
        engine::Texture* texture = engine::TextureCache::get().addImage(name);
        if (!texture) base::log::warning("particles", "There is no picture \"%s\".", name.c_str());
        SetAlphaTexture(texture);
    }
}

void KVTParticleSystemQuad::SetAlphaTexture(engine::Texture* texture) {
    if (!texture || _settings.alphaTexture.empty()) return;
    if (_settings.shaderType != EffectSettings::NormalMapped)
        texture->setParameters({.wrapS = Repeat, .wrapT = Repeat});
    if (_programState) _programState->setUniform("alphaTexture", engine::RefPtr<engine::Texture>(texture));
}

void KVTParticleSystemQuad::onPassUnifoAndBindTex() {
    const TextureSheetAnimationModule* sheet = getSheet();
    const engine::Size size = sheet ? sheet->cellSize : getTexture() ? getTexture()->getContentSize() : engine::Size();
    const Vec2 light = transformed(_lightSprite->getPosition(), engine::inverse(getNodeToParentTransform()));
    engine::ProgramState& state = *_programState;
    state.setUniform("u_diffuseM", _materialDiffuse);
    state.setUniform("u_ambientM", _materialAmbient);
    state.setUniform("u_diffuseL", _lightSprite->lightDiffuse);
    state.setUniform("u_ambientL", _lightSprite->lightAmbient);
    state.setUniform("u_contentSize", size.asPoint());
    state.setUniform("u_lightPosInLocalSpace", Vec4(light.x, light.y, _lightSprite->lightHeight, 1));
    state.setUniform("color_power", _settings.colorPower);
}

}  // namespace vornutils
