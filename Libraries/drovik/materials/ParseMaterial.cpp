// How a material file becomes techniques, passes and their program states.
#include <span>

#include "drovik/materials/CustomMaterial.h"
#include "engine/drawing/ProgramCache.h"
#include "engine/pictures/SpriteFrameCache.h"
#include "engine/pictures/TextureCache.h"

namespace drovik {
namespace {

using engine::PropertyBlock;

/// The graphics library's number for a word, whatever its case is.
struct Word {
    std::string_view text;
    uint32_t number;
};
constexpr Word Wraps[] = {{"REPEAT", 0x2901}, {"CLAMP_TO_EDGE", 0x812F}};
constexpr Word Filters[] = {
    {"NEAREST", 0x2600},
    {"LINEAR", 0x2601},
    {"NEAREST_MIPMAP_NEAREST", 0x2700},
    {"LINEAR_MIPMAP_NEAREST", 0x2701},
    {"NEAREST_MIPMAP_LINEAR", 0x2702},
    {"LINEAR_MIPMAP_LINEAR", 0x2703},
};
constexpr Word BlendFactors[] = {
    {"ZERO", 0},
    {"ONE", 1},
    {"SRC_COLOR", 0x300},
    {"ONE_MINUS_SRC_COLOR", 0x301},
    {"SRC_ALPHA", 0x302},
    {"ONE_MINUS_SRC_ALPHA", 0x303},
    {"DST_ALPHA", 0x304},
    {"ONE_MINUS_DST_ALPHA", 0x305},
    {"DST_COLOR", 0x306},
    {"ONE_MINUS_DST_COLOR", 0x307},
    {"SRC_ALPHA_SATURATE", 0x308},
};

std::string upper(std::string_view text) {
    std::string result(text);
    for (char& sign : result)
        if (sign >= 'a' && sign <= 'z') sign += 'A' - 'a';
    return result;
}

uint32_t read(std::span<const Word> words, std::string_view text, uint32_t unknown) {
    const auto found = std::ranges::find(words, upper(text), &Word::text);
    return found == words.end() ? unknown : found->number;
}

/// Where a picture lies on its texture, as fractions. Without a texture there is no picture.
struct Picture {
    engine::Texture* texture = nullptr;
    engine::Vec2 offset, size{1, 1};
};

/// A frame of a loaded sheet comes before a file.
Picture findPicture(const std::string& name, const std::string& file) {
    const engine::SpriteFrame* frame = engine::SpriteFrameCache::get().getFrame(name);
    if (!frame) return {engine::TextureCache::get().addImage(file)};
    const engine::Size whole = frame->getTexture()->getContentSize();
    const engine::Rect& part = frame->getRectInPixels();
    return {frame->getTexture(),
            {part.minX() / whole.width, part.minY() / whole.height},
            {part.size.width / whole.width, part.size.height / whole.height}};
}

}  // namespace

void CustomMaterial::parseProperties(const PropertyBlock& material) {
    setName(material.identifier);
    for (const PropertyBlock& block : material.blocks) {
        if (block.space == "renderState") parseRenderState(block, {-1, -1});
        if (block.space != "technique") continue;
        const int index = int(getTechniques().size());
        Technique& technique = getTechniques().emplace_back();
        technique.name = block.identifier;
        for (const PropertyBlock& part : block.blocks) {
            if (part.space == "renderState") parseRenderState(part, {index, -1});
            if (part.space != "pass") continue;
            const StateOwner owner(index, int(technique.passes.size()));
            parsePass(part, technique.passes.emplace_back(), owner);
        }
    }
}

/// An unknown block ends the pass.
void CustomMaterial::parsePass(const PropertyBlock& pass, Pass& result, StateOwner owner) {
    for (const PropertyBlock& block : pass.blocks) {
        if (block.space == "shader") {
            result.state = parseShader(block);
        } else if (block.space == "renderState") {
            parseRenderState(block, owner);
        } else if (block.space == "editorUniforms") {
            for (const auto& property : block.properties) _editable[property.key] = property.getBool();
        } else if (block.space == "uniforms") {
            parseUniforms(block, result.state.get());
        } else {
            return;
        }
    }
}

engine::RefPtr<engine::ProgramState> CustomMaterial::parseShader(const PropertyBlock& block) {
    if (!block.has("vertexShader") || !block.has("fragmentShader")) return nullptr;
    const auto path = [&](std::string_view key) { return _relativePath + std::string(block.getText(key)); };
    engine::RefPtr<engine::ProgramState> state =
        engine::ProgramState::create(engine::ProgramCache::get().getProgramFromFiles(
            path("vertexShader"), path("fragmentShader"), block.getText("defines")));
    if (!state) return nullptr;
    for (const PropertyBlock::Property& property : block.properties) {
        if (property.key == "vertexShader" || property.key == "fragmentShader" || property.key == "defines") continue;
        std::visit(
            [&](const auto& value) {
                if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::string>)
                    state->setAutomaticBinding(property.key, value);
                else
                    state->setUniform(property.key, value);
            },
            property.getValue());
    }
    for (const PropertyBlock& sampler : block.blocks)
        if (sampler.space == "sampler") parseSampler(sampler, *state);
    return state;
}

void CustomMaterial::parseSampler(const PropertyBlock& block, engine::ProgramState& state) {
    const bool isEditorTexture = block.getText("editorTexture") == "true";
    const bool hasMipmaps = upper(block.getText("mipmap")) == "TRUE";
    const std::string_view usualFilter = hasMipmaps ? "LINEAR_MIPMAP_NEAREST" : "LINEAR";
    const engine::Texture::Parameters parameters{read(Filters, block.getText("minFilter", usualFilter), 0),
                                                 read(Filters, block.getText("magFilter", "LINEAR"), 0),
                                                 read(Wraps, block.getText("wrapS", "CLAMP_TO_EDGE"), 0),
                                                 read(Wraps, block.getText("wrapT", "CLAMP_TO_EDGE"), 0)};
    if (isEditorTexture) _editorTextures.push_back({block.identifier, parameters});

    const std::string name(block.getText("path"));
    if (name.empty()) return;
    const Picture picture = findPicture(name, isEditorTexture ? name : _relativePath + name);
    if (!picture.texture) return;
    if (hasMipmaps) picture.texture->generateMipmaps();
    picture.texture->setParameters(parameters);
    state.setUniform(block.identifier, engine::RefPtr<engine::Texture>(picture.texture));
    state.setUniform("u_texRectOffset", picture.offset);
    state.setUniform("u_texRectSize", picture.size);
}

CustomMaterial::RenderState CustomMaterial::getRenderState(int technique, int pass) const {
    const auto found = _renderStates.find({technique, pass});
    return found == _renderStates.end() ? RenderState() : found->second;
}

void CustomMaterial::parseRenderState(const PropertyBlock& block, StateOwner owner) {
    for (const auto& property : block.properties) _renderStates[owner][property.key] = block.getText(property.key);
    if (block.getText("blend") == "true") _useBlend = true;
    if (block.has("blendSrc")) _blend.src = read(BlendFactors, block.getText("blendSrc"), 1);
    if (block.has("blendDst")) _blend.dst = read(BlendFactors, block.getText("blendDst"), 1);
}

}  // namespace drovik
