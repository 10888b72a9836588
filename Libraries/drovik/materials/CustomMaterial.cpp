#include "drovik/materials/CustomMaterial.h"

#include "engine/files/Files.h"
#include "engine/pictures/SpriteFrame.h"

namespace drovik {
namespace {

constexpr float LongestTime = 10000;  // shaders count in small numbers

void setUniform(engine::ProgramState& state, const std::string& name, const std::string& what) {
    state.setAutomaticBinding(name, what);
}
template <class Value>
void setUniform(engine::ProgramState& state, const std::string& name, const Value& value) {
    state.setUniform(name, value);
}

}  // namespace

CustomMaterial* CustomMaterial::createWithFilename(const std::string& file) {
    if (!engine::Files::get().isFile(file)) return nullptr;
    auto* material = new CustomMaterial;
    material->autorelease();
    material->setMaterialPath(file);
    material->setRelativePath(file);
    material->initWithFile(file);
    return material;
}

void CustomMaterial::setRelativePath(const std::string& file) {
    _relativePath = file.substr(0, file.find_last_of("/\\") + 1);
}

bool CustomMaterial::initWithFile(const std::string& file) {
    const engine::PropertyBlock content = engine::readProperties(file);
    if (!content.blocks.empty()) parseProperties(content.blocks.front());
    return true;
}

void CustomMaterial::install() {
    setMaker([](std::string_view file) -> engine::Material* { return createWithFilename(std::string(file)); });
}

engine::Material* CustomMaterial::clone() const {
    auto* copy = new CustomMaterial;
    copy->autorelease();
    copy->copyTechniques(*this);
    copy->_materialPath = _materialPath;
    copy->_relativePath = _relativePath;
    copy->_editable = _editable;
    copy->_params = _params;
    copy->_editorTextures = _editorTextures;
    copy->_renderStates = _renderStates;
    copy->_useBlend = _useBlend;
    copy->_blend = _blend;
    return copy;
}

template <class Value>
void CustomMaterial::setParam(const std::string& name, const Value& value) {
    for (auto& param : std::get<std::vector<UniformParam<Value>>>(_params))
        if (param.name == name) param.value = value;
    if (engine::ProgramState* state = getFirstState()) setUniform(*state, name, value);
}

void CustomMaterial::setParamFloat(const std::string& name, float value) {
    setParam(name, value);
}
void CustomMaterial::setParamsVec2(const std::string& name, engine::Vec2 value) {
    setParam(name, value);
}
void CustomMaterial::setParamsVec3(const std::string& name, const engine::Vec3& value) {
    setParam(name, value);
}
void CustomMaterial::setParamsVec4(const std::string& name, const engine::Vec4& value) {
    setParam(name, value);
}
void CustomMaterial::setParamsMat4(const std::string& name, const engine::Mat4& value) {
    setParam(name, value);
}
void CustomMaterial::setParamsString(const std::string& name, const std::string& value) {
    setParam(name, value);
}

void CustomMaterial::parseUniforms(const engine::PropertyBlock& block, engine::ProgramState* state) {
    for (const engine::PropertyBlock::Property& property : block.properties) {
        const bool isEditable = _editable.try_emplace(property.key, false).first->second;
        std::visit(
            [&](const auto& value) {
                using Param = UniformParam<std::decay_t<decltype(value)>>;
                if (state) setUniform(*state, property.key, value);
                if (isEditable) std::get<std::vector<Param>>(_params).push_back({property.key, value});
            },
            property.getValue());
    }
}

void CustomMaterial::setParamsTexture(engine::SpriteFrame* frame) {
    engine::ProgramState* state = getFirstState();
    engine::Texture* texture = frame ? frame->getTexture() : nullptr;
    if (!state || !texture) return;
    const engine::Size size = texture->getContentSize();
    const engine::Rect& part = frame->getRectInPixels();
    for (const EditorTexture& editor : _editorTextures) {
        texture->setParameters(editor.parameters);
        state->setUniform(editor.uniform, engine::RefPtr<engine::Texture>(texture));
        state->setUniform("u_texRectOffset", engine::Vec2(part.minX() / size.width, part.minY() / size.height));
        state->setUniform("u_texRectSize", engine::Vec2(part.size.width / size.width, part.size.height / size.height));
    }
}

void CustomMaterial::updateUniformTime(float dt) {
    _time += dt;
    if (_time >= LongestTime) _time = 0;
    for (Technique& technique : getTechniques())
        for (Pass& pass : technique.passes)
            if (pass.state) pass.state->setUniform("u_time", _time);
}

}  // namespace drovik
